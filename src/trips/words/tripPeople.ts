/*
 * Words the number of adults and kids in a given language, each count through its own text so that
 * plurals come out right.
 */
import type { LocaleCode } from '@/core/texts/locales';
import { textIn } from '@/core/texts/texts';

import './peopleTexts';

export const SUBTITLE_SEPARATOR = ' · ';

type Maybe<T> = T | null | undefined;

/** "2 adults, 1 kid". */
export function formatTripPeople(
  locale: LocaleCode,
  adults: Maybe<number>,
  kids: Maybe<number>,
): string | null {
  // Kids alone are not worded: 0 adults and 2 kids give null.
  if (!adults || adults < 1) return null;
  const grown = textIn(locale, 'trip.adults_count', { count: adults });
  if (!kids || kids < 1) return grown;
  return textIn(locale, 'trip.adults_and_kids', {
    adults: grown,
    kids: textIn(locale, 'trip.kids_count', { count: kids }),
  });
}
