import { deviceTimeZoneName } from '@/core/client/deviceLocale';
import type { DayItinerary, Trip, TripKind, TripStop } from '@/records/trip';

import type { OfflineTripBundle } from '../copies/tripBundle';
import { positionOf } from '../facts/position';
import { destinationIdOf, stopKeyOf } from '../facts/stopKey';
import { dateAfter, daysBetween, parseLocalDate } from '../facts/tripDates';
import { allDaysOf, dayIndexBase } from '../facts/tripDays';
import { estimateLegDurationsSeconds } from './legEstimates';
import type { OfflineDayPlan } from './timing.types';
import { hhmmToMinutes } from './reservation';
import { toStop } from './toStop';
import { tripClock, zonedTimeToEpoch } from './tripClock';

type Details = Pick<OfflineTripBundle, 'destinationDetails'>;

/** The first zone that a saved place of the trip knows. */
export const resolveBundleTimezone = ({ destinationDetails }: Details, fallback: string): string =>
  [...destinationDetails.values()].find((details) => details.timezone)?.timezone ?? fallback;

/** Trips cross time zones, so that a day goes by its own places first. */
function zoneOfDay(bundle: OfflineTripBundle, stops: TripStop[]): string {
  const own = stops
    .map((stop) => bundle.destinationDetails.get(destinationIdOf(stop) ?? NaN)?.timezone)
    .find(Boolean);
  return (
    own ?? resolveBundleTimezone(bundle, bundle.trip.timezone || deviceTimeZoneName() || 'UTC')
  );
}

/** Which day of a trip a date is, from 1, or null outside the trip. */
export function dayIndexFor(bundle: OfflineTripBundle, date: string): number | null {
  const isDate = (text?: string | null) => !!text && /^\d{4}-\d\d-\d\d$/.test(text);
  const [start, day] = [bundle.trip.from_date, date].map((text) =>
    isDate(text) ? parseLocalDate(text) : null,
  );
  if (!start || !day) return null;
  const index = daysBetween(start, day) + 1;
  const count = bundle.trip.no_of_days || bundle.dayItineraries.size;
  return index >= 1 && index <= count ? index : null;
}

/** The stops that can be travelled to, each once: the day often ends where it starts. */
function stopsByKeyOf(day: DayItinerary): Map<string, TripStop> {
  const stops = new Map<string, TripStop>();
  for (const stop of [day.location_to_start, ...(day.destinations ?? [])]) {
    const key = stopKeyOf(stop);
    const position = positionOf(stop);
    const isPlaced = position && (position.latitude !== 0 || position.longitude !== 0);
    if (stop && key && isPlaced && !stops.has(key)) stops.set(key, stop);
  }
  return stops;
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
  bundle: OfflineTripBundle,
  dayIndex: number,
  { timezone }: { timezone?: string } = {},
): OfflineDayPlan | null {
  const { trip } = bundle;
  const base = dayIndexBase([...bundle.dayItineraries.values(), ...allDaysOf(trip)]);
  const day = bundle.dayItineraries.get(dayIndex - 1 + base);
  const date = dateAfter(trip.from_date, dayIndex - 1);
  if (!day || !date) return null;
  const stopsByKey = stopsByKeyOf(day);
  if (!stopsByKey.size) return null;
  const stops = [...stopsByKey.values()].map((stop) => toStop(stop, bundle, date));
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
    legDurationsSeconds: estimateLegDurationsSeconds(stops, day.transportation_mode),
    aboardByMinutes: aboardByMinutes(trip, when),
    stopsByKey,
  };
}

/**
 * The day that it is where the trip is. While the trip crosses time zones two of its days may have
 * today's date: then the traveller is on the one whose time the phone shows.
 */
export function todaysPlan(bundle: OfflineTripBundle, now: Date): OfflineDayPlan | null {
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
