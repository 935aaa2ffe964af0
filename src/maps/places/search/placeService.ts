/*
 * Finds places for typed text and then the position of the one that is picked. A traveller in
 * China is served through the backend, anyone else by the Google addresses in PLACES. Amap comes
 * before both: for queries in Chinese characters typed in China, and for ids that are its own
 * wherever the traveller is. Answers pass through read, which turns a refusal into an empty
 * object, so that the two exported searches end with an empty list or null instead of an error.
 */
import { apiFetch } from '@/core/client/apiFetch';
import { fetchWithTimeout, readJSON } from '@/core/client/networkErrors';
import { apiPath } from '@/core/client/path';
import { repeatable } from '@/core/client/repeatable';
import { type Position, positionOf } from '@/trips/facts/position';

import type { PlaceSearchType, PlaceSuggestion } from '../place.types';
import { amapPosition, amapSuggestions, hasChineseCharacters, isAmapPlace } from './amapPlaces';
import { PLACES } from './placeSettings';

const NEAR_METRES = 20_000;
const FROM_CHINA = { headers: { 'X-China-Request': 'true' } };

const DESTINATIONS = ['locality', 'administrative_area_level_1', 'country'];
const CITIES = ['locality', 'administrative_area_level_3'];
/**
 * An empty list means no filter at all: askGoogle then leaves the field out of its request.
 */
const TYPES: Record<PlaceSearchType, string[]> = {
  all: [],
  cities: CITIES,
  airports: ['airport'],
  flights: [...CITIES, 'airport'],
  restaurants: ['restaurant'],
  hotels: ['lodging'],
  attractions: ['tourist_attraction'],
  establishments: ['establishment'],
  destinations: DESTINATIONS,
};

/** Google's services can't be reached from China. */
export const canSearchPlaces = (isInChina: boolean): boolean => isInChina || !!PLACES.GOOGLE_KEY;

interface Search {
  searchType: PlaceSearchType;
  near: Position | null | undefined;
  isInChina: boolean;
}

/** A refusal counts as an empty answer. */
async function read<T>(answer: Response): Promise<Partial<T>> {
  // A body of null becomes an empty object too, so that callers can take fields from it without a
  // check.
  if (answer.ok) return (await readJSON<T | null>(answer)) ?? {};
  console.error('[placeService] refused:', answer.status);
  return {};
}

type Suggestions = { suggestions: PlaceSuggestion[] };

async function askBackend(query: string, type: PlaceSearchType): Promise<Partial<Suggestions>> {
  const path = apiPath`/places/autocomplete?input=${query}&search_type=${type}&language=en`;
  return read(await apiFetch(path, FROM_CHINA));
}

async function askGoogle(query: string, type: PlaceSearchType, near: Search['near']) {
  const centre = positionOf(near);
  // An empty list isn't nullish, so 'all' stays unfiltered. Only a type that is missing from the
  // table at run time falls back to destinations.
  const types = TYPES[type] ?? DESTINATIONS;
  // Spreading 0 or null adds nothing, so the filter and the bias are left out when there are no
  // types or no centre. The headers stand after the spread and replace any that came with it.
  const answer = await fetchWithTimeout(`${PLACES.SEARCH_URL}/v1/places:autocomplete`, {
    ...repeatable('POST', {
      input: query,
      languageCode: 'en',
      ...(types.length && { includedPrimaryTypes: types }),
      ...(centre && {
        locationBias: { circle: { center: centre, radius: NEAR_METRES } },
      }),
    }),
    headers: { 'Content-Type': 'application/json', 'X-Goog-Api-Key': PLACES.GOOGLE_KEY },
  });
  return read<Suggestions>(answer);
}

/** Fails only when the network does. */
export async function suggestPlaces(
  query: string,
  { searchType, near, isInChina }: Search,
): Promise<PlaceSuggestion[]> {
  // With no tips from Amap the same query goes on to the backend, which isn't told what is near.
  const tips = isInChina && hasChineseCharacters(query) ? await amapSuggestions(query) : [];
  if (tips.length) return tips;
  const { suggestions = [] } = isInChina
    ? await askBackend(query, searchType)
    : await askGoogle(query, searchType, near);
  // Other kinds of suggestion are dropped here because wordsOf takes placePrediction apart
  // unchecked and would throw without it.
  return suggestions.filter(({ placePrediction }) => placePrediction);
}

type Geocoded = { results: { geometry?: { location?: { lat: number; lng: number } } }[] };
type Details = { location: { lat: number; lng: number } };

/** Where a suggested place is, or null when nobody can tell. */
export async function findPosition(placeId: string, isInChina: boolean): Promise<Position | null> {
  const known = isAmapPlace(placeId) ? await amapPosition(placeId) : null;
  // An Amap id without a position isn't given up: it is still asked for below.
  if (known) return known;
  try {
    if (isInChina) {
      const answer = await apiFetch(apiPath`/places/details?place_id=${placeId}`, FROM_CHINA);
      return positionOf((await read<Details>(answer)).location);
    }
    const query = new URLSearchParams({ place_id: placeId, key: PLACES.GOOGLE_KEY });
    const address = `${PLACES.GEOCODING_URL}/maps/api/geocode/json?${query}`;
    // The first result counts. After a refusal or an empty list the chain yields undefined.
    const { results } = await read<Geocoded>(await fetchWithTimeout(address));
    return positionOf(results?.[0]?.geometry?.location);
  } catch (error) {
    console.error('[placeService] no position:', error);
    return null;
  }
}
