import type { LocaleCode } from '@/core/texts/locales';
import type { PriceTracking } from '@/records/priceTracking';
import { dateAfter } from '@/trips/facts/tripDates';
import { formatCompactDateRange } from '@/trips/words/formatCompactDateRange';
import { formatDate, getLocaleForDateFormatting } from '@/trips/words/formatDate';

interface DateRange {
  /** "YYYY-MM-DD" */
  from: string;
  /** Null for one way, and for a cruise of which nobody knows how long it is. */
  to: string | null;
}

function datesOf(watch: PriceTracking): [from?: string, to?: string | null] {
  switch (watch.kind) {
    case 'hotel':
      return [watch.checkin, watch.checkout];
    case 'cruise':
      return [watch.sail_date, watch.nights ? dateAfter(watch.sail_date, watch.nights) : null];
    default:
      return [watch.depart_date, watch.one_way ? null : watch.return_date];
  }
}

export function trackingDateRange(watch: PriceTracking): DateRange | null {
  const [from, to] = datesOf(watch);
  return from ? { from, to: to || null } : null;
}

/** "Mar 5 – 10" */
export function formatTrackingDates(locale: LocaleCode, watch: PriceTracking): string {
  const { from, to } = trackingDateRange(watch) ?? {};
  return to
    ? formatCompactDateRange(from, to, locale)
    : formatDate(from, {}, getLocaleForDateFormatting(locale));
}
