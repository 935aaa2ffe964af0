/*
 * Takes a trip's region as text, in which countries are expected by their English names, and gives
 * it back in the reader's language. The text is split at commas, each part is translated by
 * itself, and the parts are joined with the comma of that language.
 */
import { english, type TripWords } from '../planner/words/tripWords';

/** "Lisbon, Portugal" as its parts, each in its reader's language. */
export function regionParts(
  region: string | null | undefined,
  countries: string[],
  words: TripWords,
): string[] {
  // A part is a country only if it equals the English name of one of the trip's own countries; any
  // other part goes through words.place.
  const named = (name: string): string => {
    const code = countries.find((one) => english.country(one) === name);
    return (code && words.country(code)) || words.place(name);
  };
  // Empty parts are dropped, so "Lisbon, " is one part and a null region none, for which regionFor
  // answers null.
  return (region ?? '')
    .split(/\s*[,،、，]\s*/)
    .filter(Boolean)
    .map(named);
}

const COMMAS: Record<string, string> = { ar: '، ', ja: '、', zh: '，' };

export const listed = (names: string[], { language }: TripWords): string =>
  names.join(COMMAS[language] ?? ', ');

/** Where a trip leads, in its reader's language. */
export const regionFor = (
  { region, country_codes }: { region?: string | null; country_codes?: string[] | null },
  words: TripWords,
): string | null => listed(regionParts(region, country_codes ?? [], words), words) || null;
