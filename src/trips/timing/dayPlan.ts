import { deviceTimeZoneName } from '@/core/client/deviceLocale';
import type { DayItinerary, Place, Trip, TripKind, TripStop } from '@/records/trip';

import type { OfflineTripBundle } from '../copies/tripBundle';
import { stayOf } from '../facts/dayStay';
import { metresBetween, type Position, positionOf } from '../facts/position';
import { isLodging } from '../facts/sleepPlace';
import { stopKeyOf } from '../facts/stopKey';
import { dateAfter, daysBetween, parseLocalDate } from '../facts/tripDates';
import { allDaysOf, dayIndexBase } from '../facts/tripDays';
import {
  endsOf,
  gateAfterNight,
  hasLeft,
  hasTime,
  isPlaced,
  outOfReach,
  startOf,
} from './dayStart';
import { airportsOn } from './flightStops';
import { estimateLegSeconds, legModeOf } from './legEstimates';
import { inTimeForHours } from './missedHours';
import { placeDays, visitOn } from './placeDays';
import { zoneOfTrip, zonesOf } from './placeZones';
import { hhmmToMinutes } from './reservation';
import type { DayStop, Moment, OfflineDayPlan, PlanStop } from './timing.types';
import { toStop } from './toStop';
import { type ClockReading, tripClock, zonedTimeToEpoch } from './tripClock';
import { withWrittenTime } from './writtenTime';

/** As much of a trip as is needed to time its days. */
export type TripToTime = Pick<
  OfflineTripBundle,
  'trip' | 'dayItineraries' | 'destinationDetails'
> & {
  /** Where the phone was last, if it knows. */
  traveller?: Position | null;
  /** Keeps the order of the list, also where it leaves no time for an hour. */
  isAsListed?: boolean;
};

/** Which day of a trip a date is, from 1, or null outside the trip. */
export function dayIndexFor(bundle: TripToTime, date: string): number | null {
  const isDate = (text?: string | null) => !!text && /^\d{4}-\d\d-\d\d$/.test(text);
  const [start, day] = [bundle.trip.from_date, date].map((text) =>
    isDate(text) ? parseLocalDate(text) : null,
  );
  if (!start || !day) return null;
  const index = daysBetween(start, day) + 1;
  const count = bundle.trip.no_of_days || bundle.dayItineraries.size;
  return index >= 1 && index <= count ? index : null;
}

/**
 * The stops that can be travelled to, each once: the day often ends where it starts. One that has its
 * time counts also while nobody has put it on the map.
 */
function stopsByKeyOf(start: TripStop | undefined, visited: TripStop[]): Map<string, TripStop> {
  const stops = new Map<string, TripStop>();
  for (const stop of [start, ...visited]) {
    const key = stopKeyOf(stop);
    if (stop && key && (isPlaced(stop) || hasTime(stop)) && !stops.has(key)) stops.set(key, stop);
  }
  return stops;
}

/** For a day that begins with a visit, and nobody knows from where. */
const SOMEWHERE: PlanStop = {
  id: null,
  stopKey: '',
  name: '',
  latitude: NaN,
  longitude: NaN,
  parsedOpenHours: null,
};

const nightKeyOf = (day: DayItinerary): string | null => {
  const { location_for_sleep: bed } = day;
  return stayOf(day)?.stop_key ?? (isLodging(bed) ? stopKeyOf(bed as Place) : null);
};

/** So far apart, two stops are in different towns, and the plan knows better how long the way takes. */
const OUT_OF_TOWN_METRES = 5000;

/** From each stop to the next. Null where one of them isn't on the map. */
function legsBetween(stops: TripStop[], mode: string | null | undefined): (number | null)[] {
  return stops.slice(1).map((stop, i) => {
    const [from, to] = [stops.slice(0, i + 1).findLast(positionOf), stop].map(positionOf);
    if (!from || !to) return null;
    const metres = metresBetween(from, to);
    const way = stop.visit?.way;
    return way && metres > OUT_OF_TOWN_METRES
      ? way * 60
      : estimateLegSeconds(from, to, legModeOf(metres, mode));
  });
}

/** A ship that stays beyond midnight ends no day. */
function aboardBy({ agency_departure }: Trip, dayIndex: number, date: string): Moment | undefined {
  const { port_times, ship_time_zone } = agency_departure ?? {};
  const { arrive, all_aboard } = port_times?.[dayIndex] ?? {};
  const aboard = hhmmToMinutes(all_aboard);
  if (aboard === null || aboard <= (hhmmToMinutes(arrive) ?? 0)) return undefined;
  const timezone = ship_time_zone || deviceTimeZoneName() || 'UTC';
  const at = zonedTimeToEpoch(date, aboard, timezone);
  return at === null ? undefined : { at, timezone };
}

export function buildOfflineDayPlan(bundle: TripToTime, dayIndex: number): OfflineDayPlan | null {
  const { trip } = bundle;
  const base = dayIndexBase([...bundle.dayItineraries.values(), ...allDaysOf(trip)]);
  const found = bundle.dayItineraries.get(dayIndex - 1 + base);
  const date = dateAfter(trip.from_date, dayIndex - 1);
  if (!found || !date) return null;
  const listed = (found.destinations ?? []).map(withWrittenTime);
  const day = {
    ...found,
    destinations: bundle.isAsListed ? listed : inTimeForHours(found, listed),
  };
  const dayBefore = bundle.dayItineraries.get(dayIndex - 2 + base);
  const ends = endsOf(day, dayBefore);
  const far = outOfReach(day.destinations ?? [], ends);
  const gate = gateAfterNight(day, dayBefore);
  const here = [gate ?? [], day.destinations ?? []].flat().filter((stop) => !far.includes(stop));
  const passed = dayBefore
    ? [gate ?? []].flat()
    : ends.filter((place) => hasLeft(place, { ...day, destinations: here }, bundle.traveller));
  const { there, home } = airportsOn(day, date);
  // Whoever has been seen in town has landed.
  const flown = passed.length ? [] : there;
  const visited = [...flown, ...here, ...home];
  const start = flown.length ? undefined : startOf(day, ends, [...far, ...passed]);
  const stopsByKey = stopsByKeyOf(start, visited);
  if (!stopsByKey.size) return null;
  const places = [...stopsByKey.values()];
  const legs = legsBetween(places, day.transportation_mode);
  const days = placeDays(date, places, zonesOf(places, bundle), legs);
  const night = nightKeyOf(day);
  const stops = places.map((place, i): DayStop => {
    const read = toStop(place, bundle, days[i].date);
    return {
      ...read,
      ...days[i],
      ...(read.planned && { planned: visitOn(date, read.planned, days[i]) }),
      ...(read.stopKey === night && { role: 'night' }),
    };
  });
  const beginsSomewhere = !start && !!(stops[0].planned || stops[0].reservation);
  return {
    dayIndex,
    date,
    tripId: trip.id,
    tripType: trip.type as TripKind,
    tripName: trip.name ?? '',
    dayId: day.id,
    transportMode: day.transportation_mode ?? '',
    stops: beginsSomewhere ? [{ ...SOMEWHERE, ...days[0] }, ...stops] : stops,
    legDurationsSeconds: beginsSomewhere ? [null, ...legs] : legs,
    aboardBy: aboardBy(trip, dayIndex, date),
    stopsByKey,
  };
}

/** On which clocks of a day it has its date now. */
const clocksOn = ({ date, stops }: OfflineDayPlan, now: Date): ClockReading[] =>
  stops.map(({ timezone }) => tripClock(now, timezone)).filter((clock) => clock.date === date);

/** From midnight where the day starts to midnight where it ends. */
export const isToday = (plan: OfflineDayPlan, now: Date): boolean => clocksOn(plan, now).length > 0;

/**
 * The day that it is where the trip is. While the trip crosses time zones two of its days may have
 * today's date: then the traveller is on the one whose time the phone shows.
 */
export function todaysPlan(bundle: TripToTime, now: Date): OfflineDayPlan | null {
  const { date } = tripClock(now, zoneOfTrip(bundle));
  const today = [-1, 0, 1].flatMap((days) => {
    const index = dayIndexFor(bundle, dateAfter(date, days) ?? '');
    const plan = index && buildOfflineDayPlan(bundle, index);
    return plan && isToday(plan, now) ? plan : [];
  });
  const { minutes } = tripClock(now);
  const isOnPhone = (plan: OfflineDayPlan) =>
    clocksOn(plan, now).some((clock) => clock.minutes === minutes);
  return today.find(isOnPhone) ?? today[0] ?? null;
}
