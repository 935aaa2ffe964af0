import { isolated } from '@/core/texts/isolated';
import type { LocaleCode } from '@/core/texts/locales';
import type { RecommendationReason } from '@/records/agencyPackage';
import { formatPlanDates } from '@/trips/words/formatCompactDateRange';
import { formatDate } from '@/trips/words/formatDate';

import { formatDepartureDate } from '../client/agencyWords';
import { pickedTexts } from './pickedTexts';

const searched = ['activities', 'hotels', 'cruise', 'packages'] as const;

/** "May 1–May 5" without the year in English; what is no date stays as it came. */
const monthDays = (locale: LocaleCode, ...dates: (string | null | undefined)[]): string =>
  (locale !== 'en' && formatPlanDates({ from_date: dates[0], to_date: dates[1] }, locale)) ||
  dates
    .flatMap((date) => (date ? formatDate(date, { year: undefined }, () => locale) || date : []))
    .join('–');

/** Why a tour was picked. */
export function reasonText(locale: LocaleCode, reason: RecommendationReason): string {
  const { kind, trip_name: name, start_on, end_on, place } = reason;
  const search = searched.find((one) => one === reason.search_kind) ?? 'packages';
  const [text, when] =
    kind === 'trip'
      ? [
          pickedTexts.t('package_search.reason.trip', { name }),
          start_on && formatDepartureDate(locale, start_on),
        ]
      : [
          pickedTexts.t(`package_search.reason.search_${search}`, { place }),
          monthDays(locale, start_on, end_on),
        ];
  return when ? `${text} · ${isolated(when)}` : text;
}
