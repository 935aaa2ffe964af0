import { languagesForCountry } from '@/core/languages/countryLanguages';
import { getApproximateLocation } from '@/core/location/ipLocation';
import { getCurrentLocale } from '@/core/texts/texts';

import { comingTrips, countryHere } from './countryHere';

/** For who has never chosen: the app's own language, and Chinese or English. */
export function firstLanguages(own = getCurrentLocale()): { own: string; other: string } {
  return { own, other: own === 'zh' ? 'en' : 'zh' };
}

const PATIENCE_MS = 3000;

const plain = (language: string) => language.split('-')[0];

/** What is spoken around the traveller, else on the trip under way or the next one. */
export async function languageAround(): Promise<string | null> {
  const own = plain(getCurrentLocale());
  const spokenIn = (countries: (string | null | undefined)[]) =>
    countries
      .map((country) => languagesForCountry(country ?? '')[0])
      .find((language) => language && plain(language) !== own);
  const here = spokenIn([await countryHere()]);
  if (here) return here;
  const address = getApproximateLocation(PATIENCE_MS);
  const trips = (await comingTrips()).flatMap(({ countryCodes }) => countryCodes ?? []);
  return spokenIn([(await address)?.isoCountryCode, ...trips]) ?? null;
}
