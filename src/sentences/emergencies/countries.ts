import { plainRequest, plainText } from '../plainRequest';
import table from './countries.json';

interface Country {
  /** Of the police, an ambulance and the fire brigade. */
  numbers: string;
  zones?: string;
  /** In the order of `LANGUAGES`. */
  names: string;
}

const LANGUAGES = ['en', 'de', 'es', 'fr', 'ar', 'ja', 'ko', 'zh'];
const countries: Partial<Record<string, Country>> = table;

/** Whom to call in a country ("PT"), where that is known. */
export function emergencyNumbers(code: string) {
  const [police, ambulance, fire] = countries[code]?.numbers.split(' ') ?? [];
  return police && ambulance && fire ? { police, ambulance, fire } : null;
}

export const countryIn = (language: string, code: string): string =>
  countries[code]?.names.split('|')[LANGUAGES.indexOf(language)] ?? code;

/** The country of a time zone, which phones set by where they are. */
export const countryOfZone = (zone: string | null): string | undefined =>
  Object.keys(countries).find(
    (code) => !!zone && countries[code]?.zones?.split(' ').includes(zone),
  );

/** All that countries are called, in any language. */
export const allCountryNames = (): string[] =>
  Object.values(countries).flatMap((country) => country?.names.split('|') ?? []);

/** The countries that a request names, in any language. */
export function countriesNamed(request: string): string[] {
  const text = ` ${plainRequest(request).text.replaceAll('?', ' ')} `;
  const isNamed = (name: string) => text.includes(/[a-z]/.test(name) ? ` ${name} ` : name);
  return Object.keys(countries).filter((code) =>
    plainText(countries[code]?.names ?? '')
      .split('|')
      .some(isNamed),
  );
}
