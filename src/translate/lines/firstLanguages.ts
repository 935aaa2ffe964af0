import { languagesForCountry } from '@/core/languages/countryLanguages';
import { getKickoffLocation } from '@/core/location/kickoffLocation';
import { reverseGeocodeSafe } from '@/core/location/reverseGeocode';
import { session } from '@/core/session/session';
import { getCurrentLocale } from '@/core/texts/texts';
import { getReadiness, refreshReadiness } from '@/saving/ready/tripReadiness';

/** For who has never chosen: the app's own language, and Chinese or English. */
export function firstLanguages(own = getCurrentLocale()): { own: string; other: string } {
  return { own, other: own === 'zh' ? 'en' : 'zh' };
}

async function countryHere(): Promise<string[]> {
  const here = await getKickoffLocation();
  const place = here && (await reverseGeocodeSafe(here.latitude, here.longitude));
  return place?.isoCountryCode ? [place.isoCountryCode] : [];
}

async function countriesOfTrips(): Promise<string[]> {
  await refreshReadiness({ userId: session.store.getState().user?.id ?? null });
  return getReadiness().trips.flatMap(({ countryCodes }) => countryCodes ?? []);
}

const plain = (language: string) => language.split('-')[0];

/** What is spoken around the traveller, else on the trip under way or the next one. */
export async function languageAround(): Promise<string | null> {
  const [here, trips] = await Promise.all([countryHere(), countriesOfTrips()]);
  const own = plain(getCurrentLocale());
  const spoken = [...here, ...trips].map((country) => languagesForCountry(country)[0]);
  return spoken.find((language) => language && plain(language) !== own) ?? null;
}
