import { deviceTimeZoneName } from '@/core/client/deviceLocale';
import type { DayItinerary, Place, Trip, TripKind, TripStop } from '@/records/trip';

import type { OfflineTripBundle } from '../copies/tripBundle';
import { stayOf } from '../facts/dayStay';
import { metresBetween, type Position } from '../facts/position';
import { isLodging } from '../facts/sleepPlace';
import { destinationIdOf, stopKeyOf } from '../facts/stopKey';
import { dateAfter, daysBetween, parseLocalDate } from '../facts/tripDates';
import { allDaysOf, dayIndexBase } from '../facts/tripDays';
import { endsOf, hasLeft, hasTime, isPlaced, outOfReach, startOf } from './dayStart';
import { estimateLegSeconds, legModeOf } from './legEstimates';
import type { OfflineDayPlan, PlanStop } from './timing.types';
import { hhmmToMinutes } from './reservation';
import { toStop } from './toStop';
import { tripClock, zonedTimeToEpoch } from './tripClock';

type Details = Pick<OfflineTripBundle, 'destinationDetails'>;
/** As much of a trip as is needed to time its days. */
export type TripToTime = Details &
  Pick<OfflineTripBundle, 'trip' | 'dayItineraries'> & {
    /** Where the phone was last, if it knows. */
    traveller?: Position | null;
  };

/** The first zone that a saved place of the trip knows. */
export const resolveBundleTimezone = ({ destinationDetails }: Details, fallback: string): string =>
  [...destinationDetails.values()].find((details) => details.timezone)?.timezone ?? fallback;

/** Trips cross time zones, so that a day goes by its own places first. */
function zoneOfDay(bundle: TripToTime, stops: TripStop[]): string {
  const own = stops
    .map((stop) => bundle.destinationDetails.get(destinationIdOf(stop) ?? NaN)?.timezone)
    .find(Boolean);
  return (
    own ?? resolveBundleTimezone(bundle, bundle.trip.timezone || deviceTimeZoneName() || 'UTC')
  );
}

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

function legSeconds(from: PlanStop, to: PlanStop, mode: string | null | undefined): number | null {
  const metres = metresBetween(from, to);
  if (Number.isNaN(metres)) return null;
  const { way } = to.planned ?? {};
  return way && metres > OUT_OF_TOWN_METRES
    ? way * 60
    : estimateLegSeconds(from, to, legModeOf(metres, mode));
}

/** On the clocks of the day. A ship that stays beyond midnight ends no day. */
function aboardByMinutes(
  { agency_departure }: Trip,
  { dayIndex, date, timezone }: Pick<OfflineDayPlan, 'dayIndex' | 'date' | 'timezone'>,
): number | undefined {
  const { port_times, ship_time_zone } = agency_departure ?? {};
  const { arrive, all_aboard } = port_times?.[dayIndex] ?? {};
  const aboard = hhmmToMinutes(all_aboard);
  if (aboard === null || aboard <= (hhmmToMinutes(arrive) ?? 0)) return undefined;
  const at = zonedTimeToEpoch(date, aboard, ship_time_zone);
  const there = at === null ? null : tripClock(new Date(at), timezone);
  return there?.date === date ? there.minutes : undefined;
}

export function buildOfflineDayPlan(
  bundle: TripToTime,
  dayIndex: number,
  { timezone }: { timezone?: string } = {},
): OfflineDayPlan | null {
  const { trip } = bundle;
  const base = dayIndexBase([...bundle.dayItineraries.values(), ...allDaysOf(trip)]);
  const day = bundle.dayItineraries.get(dayIndex - 1 + base);
  const date = dateAfter(trip.from_date, dayIndex - 1);
  if (!day || !date) return null;
  const ends = endsOf(day, bundle.dayItineraries.get(dayIndex - 2 + base));
  const far = outOfReach(day.destinations ?? [], ends);
  const visited = (day.destinations ?? []).filter((stop) => !far.includes(stop));
  const isFirstDay = !bundle.dayItineraries.has(dayIndex - 2 + base);
  const gates = isFirstDay
    ? ends.filter((place) => hasLeft(place, { ...day, destinations: visited }, bundle.traveller))
    : [];
  const start = startOf(day, ends, [...far, ...gates]);
  const stopsByKey = stopsByKeyOf(start, visited);
  if (!stopsByKey.size) return null;
  const night = nightKeyOf(day);
  const placed = [...stopsByKey.values()].map((stop): PlanStop => {
    const read = toStop(stop, bundle, date);
    return read.stopKey === night ? { ...read, role: 'night' } : read;
  });
  const beginsSomewhere = !start && !!(placed[0].planned || placed[0].reservation);
  const stops = beginsSomewhere ? [SOMEWHERE, ...placed] : placed;
  const when = {
    dayIndex,
    date,
    timezone: timezone || zoneOfDay(bundle, [...stopsByKey.values()]),
  };
  return {
    ...when,
    tripId: trip.id,
    tripType: trip.type as TripKind,
    tripName: trip.name ?? '',
    dayId: day.id,
    transportMode: day.transportation_mode ?? '',
    stops,
    legDurationsSeconds: stops.slice(1).map((stop, i) => {
      const known = stops.slice(0, i + 1).findLast(({ latitude }) => !Number.isNaN(latitude));
      return known ? legSeconds(known, stop, day.transportation_mode) : null;
    }),
    aboardByMinutes: aboardByMinutes(trip, when),
    stopsByKey,
  };
}

/**
 * The day that it is where the trip is. While the trip crosses time zones two of its days may have
 * today's date: then the traveller is on the one whose time the phone shows.
 */
export function todaysPlan(bundle: TripToTime, now: Date): OfflineDayPlan | null {
  const { date } = tripClock(now, resolveBundleTimezone(bundle, bundle.trip.timezone ?? ''));
  const near = [-1, 0, 1].flatMap((days) => {
    const index = dayIndexFor(bundle, dateAfter(date, days) ?? '');
    return (index && buildOfflineDayPlan(bundle, index)) || [];
  });
  const today = near.filter((plan) => tripClock(now, plan.timezone).date === plan.date);
  const { minutes } = tripClock(now);
  return (
    today.find((plan) => tripClock(now, plan.timezone).minutes === minutes) ?? today[0] ?? null
  );
}
