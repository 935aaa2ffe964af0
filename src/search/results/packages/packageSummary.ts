/*
 * Puts a package search into one line of words, such as place, departure, length and travellers,
 * joined by dots. packageSummary picks the parts that are known and leaves the wording of adults
 * with children to partyText.
 */
import { commonTexts } from '@/core/texts/commonTexts';
import { isolated } from '@/core/texts/isolated';
import type { LocaleCode } from '@/core/texts/locales';
import { formatDepartureDate } from '@/agencies/client/agencyWords';
import { packageTexts } from '@/agencies/client/packageTexts';
import type { PackageSearchResult } from '@/records/agencyPackage';
import { joinList } from '@/saving/nameLists';
import { formatTripPeople } from '@/trips/words/tripPeople';

import { packageResultTexts } from './packageResultTexts';

const { t } = packageResultTexts;

/** "2 adults, children 3, 5 and under 1" */
export function partyText(locale: LocaleCode, adults: number, ages: number[]): string {
  // Zero children are passed because they are added below with their ages.
  const grown = formatTripPeople(locale, adults, 0) ?? '';
  if (!ages.length) return grown;
  const words = ages.map((age) =>
    age < 1 ? t('package_search.age_under_one') : t('package_search.age_number', { count: age }),
  );
  // The count is the number of children, not their ages, so that the text can tell one child from
  // several.
  return t('package_search.party_children', {
    adults: grown,
    ages: joinList(words),
    count: ages.length,
  });
}

/** What was searched for, as the backend has understood it. */
export function packageSummary(locale: LocaleCode, query: PackageSearchResult['query']): string {
  const { place, country_codes, start_on, days, adults, children_ages, party_size } = query;
  // The length is given only along with a start date. The number of adults wins over the party
  // size, which is used when adults is missing or 0: a party_size of 4 alone gives the text for 4
  // travellers.
  const parts = [
    place || country_codes?.join(', '),
    start_on && formatDepartureDate(locale, start_on),
    start_on && days && commonTexts.t('common.days_count', { count: days }),
    adults
      ? partyText(locale, adults, children_ages ?? [])
      : party_size && packageTexts.t('package_search.travelers_count', { count: party_size }),
  ];
  // Parts that are undefined, null, empty or 0 are dropped, so no separator is left dangling.
  return parts.flatMap((part) => (part ? isolated(part) : [])).join(' · ');
}
