import { tripApi } from '@/core/client/tripApi';
import { changePlaces } from '@/stops/changePlaces';
import { nightStayOf } from '@/stops/placing';
import type { ParsedOpenHours } from '@/records/destination';
import type { DayItinerary, Trip, TripStop } from '@/records/trip';
import type { TripRef } from '@/records/tripAddress';
import type { DayCardPage } from '@/trips/cardPage.types';
import { addOwnPlace, removeStop, setStopPlace } from '@/trips/edits/changeStops';
import type { PlaceWriteResult, ShownDay } from '@/trips/edits/placeEdit.types';
import { isAtSeaDay } from '@/trips/facts/daysAtSea';
import { metresBetween, type Position, positionOf } from '@/trips/facts/position';
import { isOwnPlace } from '@/trips/facts/stopKey';
import { allDaysOf, dayNumberOf } from '@/trips/facts/tripDays';
import { isOwnersPage } from '@/trips/isOwnersPage';
import { bestInsertIndex, insertionStopsForDay } from '@/trips/order/stopInsertion';

import { hoursToJoin } from './joinHours';

interface NumberedDay {
  day: DayItinerary;
  number: number;
}

/** The days of the traveller's own trip that an offer can become a stop of. */
export interface DaysToJoin {
  trip: TripRef;
  days: NumberedDay[];
  /** Other days of the trip, which may lead there already. */
  others: NumberedDay[];
  /** Shown from the saved copy. */
  offline: boolean;
}

/** What an offer is as a stop. */
export interface JoiningPlace extends Position {
  name: string;
  /** Of the places that travellers add by themselves. */
  icon_key: 'restaurant' | 'ticket' | 'hotel';
  /** When it is open, if that is known. */
  hours?: ParsedOpenHours | null;
}

interface Page {
  trip: Trip | null;
  offline: boolean;
}

/** Those of a trip, or only one of them. */
export function daysToJoin({ trip, offline }: Page, only?: DayItinerary): DaysToJoin | undefined {
  if (!trip) return undefined;
  const all = allDaysOf(trip);
  const numbered = (days: DayItinerary[]) =>
    days.map((day) => ({ day, number: dayNumberOf(day, all) ?? 1 }));
  const days = numbered((only ? [only] : all).filter((day) => !isAtSeaDay(day)));
  const others = only ? numbered(all.filter(({ id }) => id !== only.id)) : [];
  return days.length
    ? { trip: { id: trip.id, type: 'user_trip' }, days, others, offline }
    : undefined;
}

/** The day of a page, when it is the traveller's to change. */
export const ownDay = (page: DayCardPage): DaysToJoin | undefined =>
  isOwnersPage(page) ? daysToJoin(page, page.day) : undefined;

/** Different records don't place a restaurant on the same metre. */
const SAME_PLACE_M = 150;

const stopAt = ({ destinations }: DayItinerary, place: JoiningPlace): TripStop | undefined =>
  destinations?.find((stop) => {
    const at = positionOf(stop);
    return stop.name === place.name && !!at && metresBetween(at, place) < SAME_PLACE_M;
  });

/** The day that leads there already. Travellers may sleep at the same hotel on others. */
export const dayWith = ({ days, others }: DaysToJoin, place: JoiningPlace) =>
  [...days, ...(place.icon_key === 'hotel' ? [] : others)].find(({ day }) => stopAt(day, place));

/** The stop that the traveller has made of an offer. A night needs its bed, and the plan its own stops. */
export function joinedStop(day: DayItinerary, place: JoiningPlace): TripStop | undefined {
  const stop = place.icon_key === 'hotel' ? undefined : stopAt(day, place);
  return stop && (isOwnPlace(stop) || stop.client_key) ? stop : undefined;
}

/** At its hours, and least out of the way. A hotel is where the night is spent, and stays at the day's end. */
function write(shown: ShownDay, place: JoiningPlace): Promise<PlaceWriteResult> {
  const { day } = shown;
  const { name, icon_key, latitude, longitude } = place;
  const own = { name, icon_key, latitude, longitude, source: 'pin' } as const;
  if (icon_key !== 'hotel') {
    const position = bestInsertIndex(insertionStopsForDay(day.destinations), place, {
      mode: day.transportation_mode,
      hours: hoursToJoin(place, day),
    });
    return addOwnPlace(shown, { place: own, position });
  }
  const night = nightStayOf(day, null);
  return night && night.action !== 'add'
    ? setStopPlace(shown, night.stop, { place: own, scope: 'stay' })
    : addOwnPlace(shown, { place: own, position: day.destinations?.length ?? 0 });
}

/** Makes a place a stop of the day. Answers whether it has worked. */
export const joinDay = (
  { trip, offline }: DaysToJoin,
  day: DayItinerary,
  place: JoiningPlace,
): Promise<boolean> =>
  changePlaces(
    { trip, day, offline },
    {
      action: place.icon_key === 'hotel' ? 'stay' : 'stop',
      async write(shown) {
        // The record of a trip may list its days without their stops.
        const whole = day.destinations ? day : await tripApi.getDayItinerary(day.id, trip.type);
        return write({ ...shown, day: whole }, place);
      },
    },
  );

/** Takes an offer off the day again. */
export const leaveDay = (
  { trip, offline }: DaysToJoin,
  day: DayItinerary,
  stop: TripStop,
): Promise<boolean> =>
  changePlaces(
    { trip, day, offline },
    { action: 'remove', write: (shown) => removeStop(shown, stop) },
  );
