import { daysBetween, dateAfter, parseLocalDate } from '@/trips/facts/tripDates';

interface StayDates {
  check_in_date: string;
  check_out_date: string;
}

/**
 * The nights to search for at first: one, where nobody has said how many. A trip that has begun is moved to
 * today and keeps its length.
 */
export function resolveInitialStayDates(
  from: string | null | undefined,
  to: string | null | undefined,
  today: string,
): StayDates {
  const first = parseLocalDate(from);
  if (!from || !first) return { check_in_date: '', check_out_date: '' };
  const last = parseLocalDate(to);
  if (to && last && from >= today) return { check_in_date: from, check_out_date: to };
  const nights = last ? Math.max(1, daysBetween(first, last)) : 1;
  if (from >= today) return { check_in_date: from, check_out_date: dateAfter(from, nights) ?? '' };
  return { check_in_date: today, check_out_date: dateAfter(today, nights) ?? '' };
}
