import type { DayItinerary, Trip } from '@/records/trip';

import { calculateDuration, dateAfter } from './tripDates';

type Days = Pick<Trip, 'day_itineraries' | 'trip_sections'>;
type Dated = Pick<Trip, 'from_date'> & Days;
type Numbered = Pick<DayItinerary, 'id'> & Partial<Pick<DayItinerary, 'day_index' | 'day_number'>>;

/** Every day of a trip, wherever the record keeps them. */
export const allDaysOf = (trip: Days | null | undefined): DayItinerary[] =>
  trip?.day_itineraries?.length
    ? trip.day_itineraries
    : (trip?.trip_sections ?? []).flatMap((section) => section.day_itineraries ?? []);

/** Some trips count their days from 0, others from 1. */
export const dayIndexBase = (days: readonly Numbered[]): 0 | 1 =>
  days.some((day) => day.day_index === 0) ? 0 : 1;

/**
 * The number of a day as people count, from 1. `days` are those of its trip. A day that says nothing
 * of itself counts by its place among them.
 */
export function dayNumberOf(day: Numbered, days: readonly Numbered[]): number | null {
  const { id, day_index, day_number } = day;
  const said = [day_number, day_index == null ? null : day_index - dayIndexBase(days) + 1];
  const number = said.find((one) => one != null && one >= 1);
  return number ?? (days.findIndex((other) => other.id === id) + 1 || null);
}

/** `base` is the `dayIndexBase` of the trip. */
export const getDateForDayIndex = (
  start: string | null | undefined,
  index: number | null | undefined,
  base = 0,
): string | null => (typeof index === 'number' ? dateAfter(start, index - base) : null);

/** The dates of the trip decide, since they may have moved after the day was saved. */
export const dateOfDay = (day: DayItinerary, trip: Dated | null | undefined): string | null =>
  getDateForDayIndex(trip?.from_date, day.day_index, dayIndexBase(allDaysOf(trip))) ??
  day.date ??
  null;

/** How many days a trip has, also when its record lists none of them. */
export const dayCountOf = (
  trip: Pick<Trip, 'no_of_days' | 'from_date' | 'to_date' | 'trip'> & Days,
): number | null =>
  [
    trip.no_of_days,
    calculateDuration(trip.from_date, trip.to_date),
    trip.trip?.no_of_days,
    allDaysOf(trip).length,
  ].find((count) => count && count > 0) || null;
