import type { DateRange } from '@/offers/fields/dateRange';
import { localToday, parseLocalDate, toLocalDateString } from '@/trips/facts/tripDates';

/** The days that a form is opened with, as far as they are still to come. What has begun begins today. */
export function datesInAddress(
  address: Partial<Record<'startDate' | 'endDate', string>>,
  today = localToday(),
): DateRange {
  const [first, end] = [address.startDate, address.endDate].map((day) =>
    toLocalDateString(parseLocalDate(day)),
  );
  const start = first && first < today && end >= today ? today : first;
  if (!start || start < today) return { start: '', end: '' };
  return { start, end: end >= start ? end : '' };
}
