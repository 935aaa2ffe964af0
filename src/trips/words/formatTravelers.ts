/*
 * Puts a travel party into one phrase, with plurals left to peopleTexts.
 */
import type { LocaleCode } from '@/core/texts/locales';
import { textIn } from '@/core/texts/texts';

import './peopleTexts';

/** "2 adults + 1 kid" */
export function formatTravelers(
  locale: LocaleCode,
  adults: number | null | undefined,
  kids: number | null | undefined,
): string {
  // No adults counts as one: null and 2 give "1 adult + 2 kids".
  const grown = textIn(locale, 'trip.adults_count', { count: adults || 1 });
  return kids ? `${grown} + ${textIn(locale, 'trip.kids_count', { count: kids })}` : grown;
}
