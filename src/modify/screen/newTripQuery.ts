import type { LocaleCode } from '@/core/texts/locales';
import { textIn } from '@/core/texts/texts';
import type { RejectionHelp } from '@/records/draft';
import type { UserTrip } from '@/records/trip';
import { calculateEndDate } from '@/trips/facts/tripDates';
import { formatTripPeople } from '@/trips/words/tripPeople';

import './modifyTripTexts';

type Facts = Pick<
  UserTrip,
  'from_date' | 'to_date' | 'no_of_adults' | 'no_of_kids' | 'children_ages'
>;

interface Refusal {
  help: Extract<RejectionHelp, { kind: 'new_trip' }>;
  /** What the assistant was asked for. */
  refused?: string;
  /** What stands in the fields now: that again, and perhaps more. */
  wishes: string[];
}

/** What a trip can't become, as the request of a new one from the same day on, for the same travellers. */
export function newTripQuery(
  { help, refused = '', wishes }: Refusal,
  trip: Facts | null,
  locale: LocaleCode,
): string {
  const { from_date, no_of_adults: adults, no_of_kids: kids, children_ages } = trip ?? {};
  const to_date = calculateEndDate(from_date, help.days) ?? trip?.to_date;
  const lines = wishes.flatMap((wish) => wish.split('\n')).filter((line) => line.trim());
  // The planner has written down what it was asked for, and knows nothing of the rest.
  const since = lines.filter((line) => !refused.split('\n').includes(line));
  const wish = help.query ? [help.query, ...since] : lines.length ? lines : [refused];
  // Every planner reads dates like these, whatever the language around them.
  const dates = [...new Set([from_date, to_date].filter(Boolean))].join(' – ');
  const ages = (kids ? (children_ages ?? []) : [])
    .map((age) => textIn(locale, 'modify.child_age', { age }))
    .join(', ');
  const people = formatTripPeople(locale, adults, kids) ?? '';
  return [...wish, dates, ages ? `${people} (${ages})` : people].filter(Boolean).join('\n');
}
