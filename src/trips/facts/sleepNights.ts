/*
 * Finds the unbroken run of nights around a day that share its sleeping place. Each day is mapped
 * from its number to the key of its place, and the run then grows from the current night in both
 * directions.
 */
import type { DayItinerary, Trip } from '@/records/trip';
import { stopKeyOf } from './stopKey';
import { allDaysOf, dayNumberOf } from './tripDays';

/** Nights in a row at one place, counted from 1. */
export interface SleepNights {
  nightFrom: number;
  nightTo: number;
  currentNight: number;
}

const sleepKeyOf = ({ location_for_sleep: place }: DayItinerary): string | null =>
  typeof place === 'string' ? null : stopKeyOf(place);

/** The nights that a change of tonight's place may be meant for. */
export function sleepNightsOf(trip: Trip | null, day: DayItinerary): SleepNights | null {
  const key = sleepKeyOf(day);
  const days = allDaysOf(trip);
  const currentNight = dayNumberOf(day, days);
  if (!key || !currentNight || !Number.isInteger(currentNight)) return null;
  const keys = new Map<number | null, string | null>();
  for (const other of days) {
    const night = dayNumberOf(other, days);
    // Where two days have the same number, the first one counts.
    if (!keys.has(night)) keys.set(night, sleepKeyOf(other));
  }
  let [nightFrom, nightTo] = [currentNight, currentNight];
  // A night outside the trip reads as undefined and a bare name as null. Neither equals `key`, so
  // both loops end.
  while (keys.get(nightFrom - 1) === key) nightFrom--;
  while (keys.get(nightTo + 1) === key) nightTo++;
  return { nightFrom, nightTo, currentNight };
}
