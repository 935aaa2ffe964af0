import type { AgencyExtra } from '@/records/trip';
import { allDaysOf, dayNumberOf } from '@/trips/facts/tripDays';

import type { DayPage } from '../day.types';

type Page = Pick<DayPage, 'day' | 'trip'>;

/** What the agency that leads the trip offers on this day, which is the `number`th. */
export function extrasOfDay({ day, trip }: Page): { number: number; extras: AgencyExtra[] } {
  const number = dayNumberOf(day, allDaysOf(trip)) ?? 0;
  return { number, extras: trip?.agency_departure?.extras?.[number] ?? [] };
}
