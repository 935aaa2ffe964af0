import { clock } from '@/platform/clock/clock';
import type { Trip } from '@/records/trip';

import { placesOfDay } from '../copies/tripBundle';
import {
  currentTripDayIndex,
  dateAfter,
  isTripNear,
  isTripPast,
  localToday,
  parseLocalDate,
} from '../facts/tripDates';
import { allDaysOf } from '../facts/tripDays';
import { type ClockReading, tripClock } from './tripClock';

type Travelled = Pick<
  Trip,
  'from_date' | 'to_date' | 'timezone' | 'day_itineraries' | 'trip_sections'
>;

/** Until then, the night after the last day belongs to it. */
const MORNING = 8 * 60;

/** The day of the trip on a clock, from 1. */
function dayOn({ date, minutes }: ClockReading, { from_date, to_date }: Travelled): number | null {
  const dates = minutes < MORNING ? [date, dateAfter(date, -1)] : [date];
  const days = dates.map((one) => currentTripDayIndex(from_date, to_date, parseLocalDate(one)!));
  return days.find((day) => day !== null) ?? null;
}

/**
 * The day of a trip under way, from 1, and null before and after the trip. A phone may still be on the
 * clock of another country, and somebody on the way needs help all the same: so it is under way when
 * it is by the phone's calendar or by that of one of its places.
 */
export function tripDayNow(trip: Travelled, now: Date = clock.today()): number | null {
  // Lists ask this of every trip.
  if (!isTripNear(trip.from_date, trip.to_date, localToday(now))) return null;
  const places = allDaysOf(trip).flatMap(placesOfDay);
  const zones = new Set([trip.timezone, ...places.map(({ timezone }) => timezone)]);
  const there = [...zones].flatMap((zone) => (zone ? tripClock(now, zone) : []));
  const phone = tripClock(now);
  const isLocal = there.some(
    ({ date, minutes }) => date === phone.date && minutes === phone.minutes,
  );
  const clocks = isLocal ? [phone, ...there] : [...there, phone];
  return clocks.map((one) => dayOn(one, trip)).find((day) => day !== null) ?? null;
}

/** One without dates never is. */
export const isTripOver = (trip: Travelled, now?: Date): boolean =>
  isTripPast(trip.from_date, trip.to_date, now) && tripDayNow(trip, now) === null;
