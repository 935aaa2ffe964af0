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

function datesOf(tracking: PriceTracking): [from?: string, to?: string | null] {
  switch (tracking.kind) {
    case 'hotel':
      return [tracking.checkin, tracking.checkout];
    case 'cruise':
      return [
        tracking.sail_date,
        tracking.nights ? dateAfter(tracking.sail_date, tracking.nights) : null,
      ];
    default:
      return [tracking.depart_date, tracking.one_way ? null : tracking.return_date];
  }
}

export function trackingDateRange(tracking: PriceTracking): DateRange | null {
  const [from, to] = datesOf(tracking);
  return from ? { from, to: to || null } : null;
}

/** "Mar 5 – 10" */
export function formatTrackingDates(locale: LocaleCode, tracking: PriceTracking): string {
  const { from, to } = trackingDateRange(tracking) ?? {};
  return to
    ? formatCompactDateRange(from, to, locale)
    : formatDate(from, {}, getLocaleForDateFormatting(locale));
}
