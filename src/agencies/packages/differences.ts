import type { LocaleCode } from '@/core/texts/locales';
import type { AgencyPackage } from '@/records/agencyPackage';

import { agencyTexts } from '../client/agencyTexts';
import { formatAgencyPrice, formatDepartureDate } from '../client/agencyWords';
import { differenceTexts } from './differenceTexts';

const { t } = differenceTexts;

/** In a few words, where the tour's own facts stand beside them. */
const inShort: Partial<Record<string, () => string>> = {
  nearby_region: () => t('package_search.diff.nearby_region'),
  other_dates: () => t('agency_market.diff.other_dates'),
  on_request: () => agencyTexts.t('agency_market.on_request'),
  length: () => t('agency_market.diff.length'),
  language: () => t('agency_market.diff.language'),
  over_budget: () => t('agency_market.diff.over_budget'),
  few_seats: () => t('agency_market.diff.few_seats'),
};

export const shortDifferences = ({ differences }: AgencyPackage): string[] =>
  (differences ?? []).flatMap((code) => (Object.hasOwn(inShort, code) ? inShort[code]!() : []));

/** What a difference from the search means for this tour. The words of a new one are its code. */
export function differenceText(locale: LocaleCode, code: string, tour: AgencyPackage): string {
  const { departure, party, min_age, no_of_days, max_days, min_days } = tour;
  switch (code) {
    case 'nearby_region':
    case 'language':
    case 'over_budget':
    case 'children_limit':
      return t(`package_search.diff.${code}`);
    case 'on_request':
      return agencyTexts.t('agency_market.on_request');
    case 'other_dates': {
      if (!departure) return t('agency_market.diff.other_dates');
      const date = formatDepartureDate(locale, departure.start_date);
      return t('package_search.diff.other_dates', { date });
    }
    case 'length': {
      const count = no_of_days ?? max_days ?? min_days;
      return count ? t('package_search.diff.length', { count }) : t('agency_market.diff.length');
    }
    case 'few_seats':
      return t('package_search.diff.few_seats', { count: departure?.seats_left ?? 0 });
    case 'min_age':
      return party?.reason === 'adults_only'
        ? t('package_search.diff.adults_only')
        : t('package_search.diff.min_age', { age: min_age ?? 0 });
    case 'no_child_price': {
      if (!party) return t('package_search.diff.no_child_price_none');
      const price = formatAgencyPrice(tour.price_cents);
      return t('package_search.diff.no_child_price', { count: party.travelers, price });
    }
    default:
      return code;
  }
}
