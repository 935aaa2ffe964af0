/*
 * Keeps two kinds of backend answers about destinations: coordinates by place name for a week, and
 * long texts by id and language for a day. Both rest on `agedCache`, which turns a failing store
 * into null or a warning, so callers need no error handling of their own.
 */
import { getCurrentLocale } from '@/core/texts/texts';
import type { DestinationDetails } from '@/records/destination';

import { agedCache } from './agedCache';

interface PlaceCoordinates {
  lat: number;
  lng: number;
}

const DAY = 86_400_000;
/** Raised when the form of the details changes. */
const DETAILS_VERSION = 2;

const coordinates = agedCache<PlaceCoordinates>('destination_cache:', 7 * DAY);
/**
 * ' Lisbon' and 'LISBON ' both become 'lisbon' and share one entry.
 */
const placeKey = (name: string) => name.toLowerCase().trim();

/** Where the backend's geocoder found a place name. */
export async function getCachedDestination(
  name: string | null | undefined,
): Promise<PlaceCoordinates | null> {
  const found = name ? await coordinates.get(placeKey(name)) : null;
  // Leaves out the timestamp that the cache stores beside the coordinates.
  return found && { lat: found.lat, lng: found.lng };
}

export async function setCachedDestination(
  name: string | null | undefined,
  place: PlaceCoordinates | null | undefined,
): Promise<void> {
  if (name && place) await coordinates.set(placeKey(name), { lat: place.lat, lng: place.lng });
}

export const clearAllDestinationCache = coordinates.clear;
export const pruneExpiredCache = coordinates.prune;

/**
 * An entry of another version is not fresh, so raising `DETAILS_VERSION` makes the next read
 * remove it.
 */
const details = agedCache<{ details: DestinationDetails }>(
  'destination_details:',
  DAY,
  DETAILS_VERSION,
);
/**
 * The language is read at each call: 42 is '42:en' now and '42:fr' after a switch, and the English
 * entry stays for later.
 */
const detailsKey = (destinationId: number) => `${destinationId}:${getCurrentLocale()}`;

/** The long texts of a destination in the current language. */
export const getCachedDestinationDetails = async (
  destinationId: number | null | undefined,
): Promise<DestinationDetails | null> =>
  (destinationId && (await details.get(detailsKey(destinationId)))?.details) || null;

export async function setCachedDestinationDetails(
  destinationId: number | null | undefined,
  texts: DestinationDetails | null | undefined,
): Promise<void> {
  if (destinationId && texts) await details.set(detailsKey(destinationId), { details: texts });
}

export const clearAllDestinationDetailsCache = details.clear;
export const pruneExpiredDetailsCache = details.prune;
