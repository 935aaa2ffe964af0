import { apiFetchJSON } from '@/core/client/apiFetch';
import { failureOf } from '@/core/client/failure';
import { apiPath } from '@/core/client/path';
import type { DestinationDetails } from '@/records/destination';
import type { TripStop } from '@/records/trip';
import type { TripAddress } from '@/records/tripAddress';

import { hasDetails } from '../facts/destinationDetails';
import { destinationIdOf } from '../facts/stopKey';
import {
  getCachedDestinationDetails,
  setCachedDestinationDetails,
} from './caches/destinationCaches';
import { tripCache } from './tripCache';

export interface ShownFrom {
  trip?: TripAddress;
  /** The trip is read from its saved copy. */
  offline?: boolean;
}

/** Those that a stop has none of are never asked for. */
export const mayHaveDetails = (stop: TripStop): boolean =>
  !!destinationIdOf(stop) && !!stop.place_id && stop.has_details !== false;

const isText = (value: unknown) => typeof value === 'string' && value.trim() !== '';
/** What was kept without a text may have one by now. */
const hasText = (details: DestinationDetails | null) => Object.values(details ?? {}).some(isText);

/** All that is known of a stop's place, in the current language. Null when that is nothing. */
export async function loadDetails(
  stop: TripStop,
  { trip, offline = false, timeoutMs }: ShownFrom & { timeoutMs?: number },
): Promise<DestinationDetails | null> {
  const id = destinationIdOf(stop);
  if (!id || !mayHaveDetails(stop)) return null;
  if (offline && trip?.id) {
    const saved = await tripCache.getDestinationDetails({ id: trip.id, type: trip.type }, id);
    if (hasDetails(saved)) return saved;
  }
  const kept = await getCachedDestinationDetails(id);
  if (offline || hasText(kept)) return kept;
  try {
    const found = await apiFetchJSON<DestinationDetails | null>(
      apiPath`/destinations/${id}/details.json`,
      { timeoutMs },
    );
    if (!found || !hasDetails(found)) return null;
    const { translation_pending: isPending, ...details } = found;
    if (!isPending) await setCachedDestinationDetails(id, details);
    return details;
  } catch (error) {
    if (failureOf(error).status !== 404)
      console.warn('[PlaceDetails] Failed to load the details of a place:', error);
    return kept;
  }
}
