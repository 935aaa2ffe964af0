import { commonTexts } from '@/core/texts/commonTexts';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import type { TripListItem } from '@/records/trip';
import { dayCountOf } from '@/trips/facts/tripDays';
import { plannedMonthOf } from '@/trips/facts/tripKind';
import { monthName } from '@/trips/words/monthName';

import { formatTravelers } from '@/trips/words/formatTravelers';
import { formatCompactDateRange } from '@/trips/words/formatCompactDateRange';

/** When a trip is, how long it takes and who comes along, in words. */
export function useTripFacts(trip: TripListItem) {
  const t = useTexts(commonTexts);
  const locale = useLocale();
  return {
    range: formatCompactDateRange(trip.from_date, trip.to_date, locale),
    /** Of a plan that has no dates yet. */
    month: monthName(plannedMonthOf(trip), locale),
    days: t('common.days_count', { count: dayCountOf(trip) ?? 1 }),
    travelers: formatTravelers(locale, trip.no_of_adults, trip.no_of_kids),
  };
}
