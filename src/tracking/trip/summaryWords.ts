import type { LocaleCode } from '@/core/texts/locales';
import { textIn } from '@/core/texts/texts';
import { joinInReadingOrder } from '@/core/ui/readingOrder';
import { formatCompactDateRange } from '@/trips/words/formatCompactDateRange';
import { formatDate, getLocaleForDateFormatting } from '@/trips/words/formatDate';
import { formatTripPeople } from '@/trips/words/tripPeople';

import type { SetupSummary } from './setupPhase';

import './tripTrackingTexts';

/** "London → Rome · Jun 10 – 13 · 2 adults · 1 stay" */
export function summaryWords(locale: LocaleCode, summary: SetupSummary): string {
  const { origin, destination, departDate, returnDate, adults, children, stays } = summary;
  return [
    origin && destination && joinInReadingOrder([origin, destination]),
    returnDate
      ? formatCompactDateRange(departDate, returnDate, locale)
      : formatDate(departDate, {}, getLocaleForDateFormatting(locale)),
    formatTripPeople(locale, adults, children),
    stays > 0 && textIn(locale, 'trip_trackings.setup_stays', { count: stays }),
  ]
    .filter(Boolean)
    .join(' · ');
}
