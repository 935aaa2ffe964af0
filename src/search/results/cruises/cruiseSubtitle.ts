import type { LocaleCode } from '@/core/texts/locales';
import { textIn } from '@/core/texts/texts';
import { CRUISE_REGIONS } from '@/offers/cruises/cruiseRegions';
import type { CruiseSearchForm } from '@/records/cruiseSailing';
import { formatCompactDateRange } from '@/trips/words/formatCompactDateRange';
import { SUBTITLE_SEPARATOR } from '@/trips/words/tripPeople';

import './cruiseResultTexts';
import '@/offers/cruises/regionTexts';
import '@/offers/cruises/sailingTexts';

function nightsIn(locale: LocaleCode, { min_duration, max_duration }: CruiseSearchForm): string {
  const [least, count] = [min_duration, max_duration].map((nights) => parseInt(nights, 10));
  if (!least || !count) return '';
  if (least === count) return textIn(locale, 'cruise.nights', { count });
  return textIn(locale, 'cruise.nights_range', { least, count });
}

/** "Jun 1 – 30 · 3–9 nights · Caribbean", with the regions that are searched live. */
export function cruiseSubtitle(locale: LocaleCode, form: CruiseSearchForm): string {
  const { start_date, end_date, selected_destinations: ids } = form;
  const regions = CRUISE_REGIONS.filter(({ id, code }) => code && ids.includes(id));
  return [
    formatCompactDateRange(start_date, end_date, locale),
    nightsIn(locale, form),
    ...regions.map(({ label }) => textIn(locale, label)),
  ]
    .filter(Boolean)
    .join(SUBTITLE_SEPARATOR);
}
