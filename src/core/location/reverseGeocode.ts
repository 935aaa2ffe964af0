/*
 * Turns a position into the names of its city, region and country. The phone's own lookup comes
 * first, and the backend is asked only when that fails or names nothing. Both answers pass through
 * `resultOf`, so callers get the same shape from either.
 */
import { location } from '@/platform/location/location';

import { apiFetchJSON } from '../client/apiFetch';
import { apiPath } from '../client/path';

export interface ReverseGeocodeResult {
  city: string | null;
  region: string | null;
  country: string | null;
  isoCountryCode: string | null;
}

type Named = { [K in keyof ReverseGeocodeResult]?: unknown };

const text = (value: unknown): string | null => (typeof value === 'string' && value) || null;

function resultOf(place: Named | null | undefined): ReverseGeocodeResult | null {
  const result = {
    city: text(place?.city),
    region: text(place?.region),
    country: text(place?.country),
    isoCountryCode: text(place?.isoCountryCode),
  };
  // One name is enough: a place with only a country is a result, while four nulls are none.
  return Object.values(result).some(Boolean) ? result : null;
}

/** What a position is called: the phone knows it, else the backend. Null when neither does. */
export async function reverseGeocodeSafe(
  latitude: number,
  longitude: number,
): Promise<ReverseGeocodeResult | null> {
  const known = resultOf(await location.placeAt({ latitude, longitude }).catch(() => null));
  if (known) return known;
  try {
    const answer = await apiFetchJSON<Record<string, unknown>>(
      apiPath`/destinations/reverse_geocode?lat=${latitude}&lng=${longitude}`,
    );
    // The backend spells this one field differently. The other three already have the names that
    // `resultOf` reads.
    return resultOf({ ...answer, isoCountryCode: answer.iso_country_code });
  } catch (error) {
    console.warn('[reverseGeocode] backend fallback failed:', error);
    return null;
  }
}
