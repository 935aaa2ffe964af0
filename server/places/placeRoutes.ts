/*
 * Serves place search, coordinates by place id, reverse geocoding and the resolving of short
 * links. Both autocomplete routes translate their own words for kinds of place into those of the
 * index, then share one function that searches and shapes the answer. The ids in those suggestions
 * are what the two lookup routes take to find the coordinates. Bad input mostly ends in a Refusal
 * with a status that fits.
 */
import { Hono } from 'hono';
import type { ServerEnv } from '../core/backend';
import { wordsFor } from '../core/caller';
import { Refusal } from '../core/refusal';
import type { Position } from '../planner/guide/distance';
import { type PlaceKind, placeWithId, searchPlaces } from './placeIndex';
import { reverseGeocode } from './reverseGeocode';
import shortLinks from './shortLinks.json';

/** Finds places as the app's partners do, from the guide and the towns of the world. */
export const placeRoutes = new Hono<ServerEnv>();

/**
 * Everything but localities and neighbourhoods.
 */
const COMPANIES: PlaceKind[] = [
  'airport',
  'station',
  'restaurant',
  'lodging',
  'tourist_attraction',
];
/** The partner's words for kinds of place, where they aren't ours. */
const KINDS: Record<string, PlaceKind[]> = {
  airport: ['airport'],
  restaurant: ['restaurant'],
  lodging: ['lodging'],
  tourist_attraction: ['tourist_attraction'],
  establishment: COMPANIES,
};
const SEARCH_TYPES: Record<string, PlaceKind[]> = {
  all: [],
  airports: ['airport'],
  flights: ['locality', 'airport'],
  restaurants: ['restaurant'],
  hotels: ['lodging'],
  attractions: ['tourist_attraction'],
  establishments: COMPANIES,
};

function suggestions(input: unknown, kinds: PlaceKind[], near: Position | null = null) {
  // Only a missing input or one that is no text is refused; an empty text finds nothing and gives
  // an empty list.
  if (typeof input !== 'string') throw new Refusal(400, 'Send what to look for as "input"');
  return searchPlaces(input, { kinds, near }).map(({ id, name, line }) => ({
    placePrediction: {
      place: `places/${id}`,
      placeId: id,
      text: { text: `${name}, ${line}` },
      structuredFormat: { mainText: { text: name }, secondaryText: { text: line } },
    },
  }));
}

placeRoutes.get('/places/autocomplete', (call) => {
  // A missing or unknown type searches localities. The empty list of "all" is kept, since ??
  // replaces only null and undefined.
  const kinds = SEARCH_TYPES[call.req.query('search_type') ?? ''] ?? ['locality'];
  return call.json({ suggestions: suggestions(call.req.query('input'), kinds) });
});

placeRoutes.get('/places/details', (call) => {
  const place = placeWithId(call.req.query('place_id') ?? '');
  if (!place) throw new Refusal(404, 'Place not found');
  return call.json({ location: { lat: place.lat, lng: place.lng } });
});

interface PartnerSearch {
  input?: unknown;
  includedPrimaryTypes?: string[];
  locationBias?: { circle?: { center?: { latitude: number; longitude: number } } };
}

placeRoutes.post('/v1/places:autocomplete', async (call) => {
  // A body that is no JSON counts as empty, so the caller is told about the missing input.
  const body = ((await call.req.json().catch(() => null)) ?? {}) as PartnerSearch;
  const centre = body.locationBias?.circle?.center;
  const types = Array.isArray(body.includedPrimaryTypes) ? body.includedPrimaryTypes : [];
  // Unknown types count as localities, but no types at all leave the list empty, which searches
  // every kind.
  const kinds = types.flatMap((type) => KINDS[type] ?? (['locality'] as const));
  // Being near only affects the order: places more than 50 km away sink in the list but aren't
  // dropped.
  const near = centre ? { lat: centre.latitude, lng: centre.longitude } : null;
  return call.json({ suggestions: suggestions(body.input, kinds, near) });
});

placeRoutes.get('/maps/api/geocode/json', (call) => {
  const place = placeWithId(call.req.query('place_id') ?? '');
  const location = place && { lat: place.lat, lng: place.lng };
  // An unknown id gives an empty list here, where /places/details answers 404.
  return call.json({ results: location ? [{ geometry: { location } }] : [] });
});

placeRoutes.get('/destinations/reverse_geocode', (call) => {
  const [lat, lng] = ['lat', 'lng'].map((name) => parseFloat(call.req.query(name) ?? ''));
  // parseFloat makes NaN of a missing value. Testing for finite numbers lets 0 through, which is a
  // real latitude and longitude.
  if (!Number.isFinite(lat) || !Number.isFinite(lng))
    throw new Refusal(400, 'Send "lat" and "lng"');
  return call.json(reverseGeocode({ lat, lng }, wordsFor(call)));
});

/** Knows a few links by heart. What a traveller pastes is never fetched. */
placeRoutes.post('/custom_places/resolve_link', async (call) => {
  const { url } = ((await call.req.json().catch(() => null)) ?? {}) as { url?: unknown };
  // new URL throws on text it can't parse, so canParse has to come first.
  const link = typeof url === 'string' && URL.canParse(url) ? new URL(url) : null;
  const known = Object.entries(shortLinks).find(
    ([address]) => link && address === link.hostname + link.pathname,
  );
  if (!known) throw new Refusal(422, 'The local backend doesn’t know this link');
  return call.json({ url: known[1] });
});
