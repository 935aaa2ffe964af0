import type { LocaleCode } from '@/core/texts/locales';
import { textIn } from '@/core/texts/texts';
import type { UserTrip } from '@/records/trip';
import { formatTripPeople } from '@/trips/words/tripPeople';

import './modifyTripTexts';

type Facts = Pick<
  UserTrip,
  'from_date' | 'to_date' | 'no_of_adults' | 'no_of_kids' | 'children_ages'
>;

/** What a trip can't become, as the request of a new one: for the same dates and travellers. */
export function newTripQuery(wish: string, trip: Facts | null, locale: LocaleCode): string {
  const { from_date, to_date, no_of_adults: adults, no_of_kids: kids, children_ages } = trip ?? {};
  // Every planner reads dates like these, whatever the language around them.
  const dates = [...new Set([from_date, to_date].filter(Boolean))].join(' – ');
  const ages = (kids ? (children_ages ?? []) : [])
    .map((age) => textIn(locale, 'modify.child_age', { age }))
    .join(', ');
  const people = formatTripPeople(locale, adults, kids) ?? '';
  return [wish, dates, ages ? `${people} (${ages})` : people].filter(Boolean).join('\n');
}
