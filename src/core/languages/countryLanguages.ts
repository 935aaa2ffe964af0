import table from './countryLanguages.json';
import { isLanguageSupported } from './languageCatalog';

const spoken = new Map(
  Object.entries(table).flatMap(([languages, countries]) => {
    const offered = languages.split(' ').filter(isLanguageSupported);
    return countries.split(' ').map((country) => [country, offered] as const);
  }),
);

/** What is spoken in a country ("PT"), the most useful to a traveller first. */
export const languagesForCountry = (country: string): string[] => [
  ...(spoken.get(country.trim().toUpperCase()) ?? []),
];

/** The first language of every country before the second of any. */
export function languagesForCountries(countries: string[], { max = Infinity } = {}): string[] {
  const lists = countries.map(languagesForCountry);
  const longest = Math.max(0, ...lists.map(({ length }) => length));
  const turns = Array.from({ length: longest }, (_, place) => lists.map((list) => list[place]));
  const distinct = new Set(turns.flat().filter((language) => !!language));
  return [...distinct].slice(0, Math.max(0, max));
}
