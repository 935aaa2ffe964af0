import aliases from './countryNames.json';
import { languageCodes } from './lexicon';

let countries: Map<string, string[]> | null = null;

/** Nor are Ascension, which is a holiday for most, and the Canaries, which the gazetteer knows. */
const notCountries = ['EU', 'EZ', 'UN', 'ZZ', 'XA', 'XB', 'QO', 'AC', 'IC'];

/** Every country by its code, with its names in all languages, the English one first. */
export function countryNames(): Map<string, string[]> {
  if (countries) return countries;
  const found = new Map<string, string[]>();
  const languages = ['en', ...languageCodes.filter((code) => code !== 'en')].map(
    (code) => new Intl.DisplayNames([code], { type: 'region', fallback: 'none' }),
  );
  const letters = Array.from({ length: 26 }, (_, index) => String.fromCharCode(65 + index));
  for (const code of letters.flatMap((first) => letters.map((second) => first + second))) {
    // Withdrawn codes (VD) stand for the country that followed, others (EU) for no country.
    if (new Intl.Locale(`und-${code}`).region !== code || notCountries.includes(code)) continue;
    const names = languages.map((each) => each.of(code)).filter((name) => name !== undefined);
    if (names.length > 0) found.set(code, names);
  }
  for (const [code, more] of Object.entries(aliases)) found.get(code)?.push(...more);
  countries = found;
  return found;
}

export const countryName = (code: string) => countryNames().get(code)?.[0] ?? code;
