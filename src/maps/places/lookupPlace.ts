import { apiFetchJSON } from '@/core/client/apiFetch';
import { failureOf } from '@/core/client/failure';
import { apiPath } from '@/core/client/path';
import type { Place } from '@/records/trip';
import {
  getCachedDestination,
  setCachedDestination,
} from '@/trips/copies/caches/destinationCaches';
import { type Position, positionOf } from '@/trips/facts/position';

import { buildSmartQuery } from './buildSmartQuery';

export interface GeocodeLookupResult {
  location: Position | null;
  /** Nobody needs to ask again: the place was found, or there is none of this name. */
  definitive: boolean;
}

async function fetchPlace(query: string): Promise<GeocodeLookupResult> {
  try {
    const known = positionOf(await getCachedDestination(query));
    if (known) return { location: known, definitive: true };
    const answer = await apiFetchJSON<Pick<Place, 'lat' | 'lng'> | null>(
      apiPath`/destinations/geocode?place_name=${query}`,
    );
    const location = positionOf(answer);
    if (!location) throw new Error('The answer has no position');
    await setCachedDestination(query, { lat: location.latitude, lng: location.longitude });
    return { location, definitive: true };
  } catch (error) {
    const isUnknown = failureOf(error).status === 404;
    if (!isUnknown) console.warn(`[GeocodingService] Geocoding failed for ${query}:`, error);
    return { location: null, definitive: isUnknown };
  }
}

/** For the life of the app, so that all maps together ask for a place once. */
const lookups = new Map<string, Promise<GeocodeLookupResult>>();
export const clearGeocodeLookups = (): void => lookups.clear();

export async function lookupPlace(query: string): Promise<GeocodeLookupResult> {
  if (!query) return { location: null, definitive: true };
  const running = lookups.get(query) ?? fetchPlace(query);
  lookups.set(query, running);
  const result = await running;
  if (!result.definitive && lookups.get(query) === running) lookups.delete(query);
  return result;
}

/** Where a stop is: by its name and region, or else by its name alone. */
export async function lookupStop(stop: Place): Promise<Position | null> {
  const query = buildSmartQuery(stop);
  const { location, definitive } = await lookupPlace(query);
  const name = (stop.place_name || stop.name || '').trim();
  // While the backend can't be reached, the bare name would not be found either.
  if (location || !definitive || name === query) return location;
  return (await lookupPlace(name)).location;
}
