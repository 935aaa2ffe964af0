import { daysBetween, dateAfter, parseLocalDate } from '@/trips/facts/tripDates';

interface StayDates {
  check_in_date: string;
  check_out_date: string;
}

/**
 * The nights to search for at first: one, where nobody has said how many. What has begun goes on from today,
 * and what is over is moved to today and keeps its length.
 */
export function resolveInitialStayDates(
  from: string | null | undefined,
  to: string | null | undefined,
  today: string,
): StayDates {
  const first = parseLocalDate(from);
  if (!from || !first) return { check_in_date: '', check_out_date: '' };
  const last = parseLocalDate(to);
  const start = from < today ? today : from;
  if (to && last && to >= today) return { check_in_date: start, check_out_date: to };
  const nights = last ? Math.max(1, daysBetween(first, last)) : 1;
  return { check_in_date: start, check_out_date: dateAfter(start, nights) ?? '' };
}
