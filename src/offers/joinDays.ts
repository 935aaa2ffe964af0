import { tripApi } from '@/core/client/tripApi';
import { changePlaces } from '@/stops/changePlaces';
import { nightStayOf } from '@/stops/placing';
import type { DayItinerary, Trip } from '@/records/trip';
import type { TripRef } from '@/records/tripAddress';
import type { DayCardPage } from '@/trips/cardPage.types';
import { addOwnPlace, setStopPlace } from '@/trips/edits/changeStops';
import type { PlaceWriteResult, ShownDay } from '@/trips/edits/placeEdit.types';
import { isAtSeaDay } from '@/trips/facts/daysAtSea';
import { metresBetween, type Position, positionOf } from '@/trips/facts/position';
import { allDaysOf, dayNumberOf } from '@/trips/facts/tripDays';
import { isOwnersPage } from '@/trips/isOwnersPage';
import { bestInsertIndex, insertionStopsForDay } from '@/trips/order/stopInsertion';

/** The days of the traveller's own trip that an offer can become a stop of. */
export interface DaysToJoin {
  trip: TripRef;
  days: { day: DayItinerary; number: number }[];
  /** Shown from the saved copy. */
  offline: boolean;
}

/** What an offer is as a stop. */
export interface JoiningPlace extends Position {
  name: string;
  /** Of the places that travellers add by themselves. */
  icon_key: 'restaurant' | 'ticket' | 'hotel';
}

interface Page {
  trip: Trip | null;
  offline: boolean;
}

/** Those of a trip, or only one of them. */
export function daysToJoin({ trip, offline }: Page, only?: DayItinerary): DaysToJoin | undefined {
  if (!trip) return undefined;
  const all = allDaysOf(trip);
  const days = (only ? [only] : all)
    .filter((day) => !isAtSeaDay(day))
    .map((day) => ({ day, number: dayNumberOf(day, all) ?? 1 }));
  return days.length ? { trip: { id: trip.id, type: 'user_trip' }, days, offline } : undefined;
}

/** The day of a page, when it is the traveller's to change. */
export const ownDay = (page: DayCardPage): DaysToJoin | undefined =>
  isOwnersPage(page) ? daysToJoin(page, page.day) : undefined;

/** Different records don't place a restaurant on the same metre. */
const SAME_PLACE_M = 150;

/** Whether the day leads there already. */
export const leadsTo = ({ destinations }: DayItinerary, place: JoiningPlace): boolean =>
  (destinations ?? []).some((stop) => {
    const at = positionOf(stop);
    return stop.name === place.name && !!at && metresBetween(at, place) < SAME_PLACE_M;
  });

/** Where it is least out of the way. A hotel is where the night is spent, and stays at the day's end. */
function write(shown: ShownDay, place: JoiningPlace): Promise<PlaceWriteResult> {
  const { day } = shown;
  const { name, icon_key, latitude, longitude } = place;
  const own = { name, icon_key, latitude, longitude, source: 'pin' } as const;
  if (icon_key !== 'hotel') {
    const stops = insertionStopsForDay(day.destinations);
    const position = bestInsertIndex(stops, place, { mode: day.transportation_mode });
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
