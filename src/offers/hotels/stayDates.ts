import { daysBetween, dateAfter, parseLocalDate } from '@/trips/facts/tripDates';

export interface StayDates {
  check_in_date: string;
  check_out_date: string;
}

/** The nights to search for at first. A trip that has begun is moved to today and keeps its length. */
export function resolveInitialStayDates(
  from: string | null | undefined,
  to: string | null | undefined,
  today: string,
): StayDates {
  const [first, last] = [parseLocalDate(from), parseLocalDate(to)];
  if (!from || !to || !first || !last) return { check_in_date: '', check_out_date: '' };
  if (from >= today) return { check_in_date: from, check_out_date: to };
  const nights = Math.max(1, daysBetween(first, last));
  return { check_in_date: today, check_out_date: dateAfter(today, nights) ?? '' };
}
