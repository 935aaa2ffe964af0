import type { WeekdayKey } from '@/records/destination';

import { parseLocalDate, toLocalDateString } from '../facts/tripDates';

export const WEEK: readonly WeekdayKey[] = ['mo', 'tu', 'we', 'th', 'fr', 'sa', 'su'];

/** "YYYY-MM-DD" of a date or of a text that begins with one, else null. */
export function calendarDate(value: unknown): string | null {
  if (value instanceof Date) return toLocalDateString(value) || null;
  const text = typeof value === 'string' ? value.slice(0, 10) : '';
  return /^\d{4}-(0[1-9]|1[0-2])-(0[1-9]|[12]\d|3[01])$/.test(text) ? text : null;
}

/** Monday for a text that names no date. */
export const weekdayKeyOf = (date: string): WeekdayKey =>
  WEEK[((parseLocalDate(calendarDate(date))?.getDay() ?? 1) + 6) % 7];
