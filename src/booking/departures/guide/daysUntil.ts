import { localToday, parseLocalDate } from '@/trips/facts/tripDates';

const DAY_MS = 86_400_000;

/** Whole days from today; 0 for what has begun. */
export function daysUntil(date: string | null | undefined, today = localToday()): number {
  const [from, to] = [today, date].map((day) => parseLocalDate(day)?.getTime() ?? 0);
  return Math.max(0, Math.round((to - from) / DAY_MS));
}
