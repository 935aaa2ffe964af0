import { apiFetch } from '@/core/client/apiFetch';
import { readJSON } from '@/core/client/networkErrors';
import { apiPath } from '@/core/client/path';
import { getCurrentLocale } from '@/core/texts/texts';
import { clock } from '@/platform/clock/clock';
import type { RelatedTrip } from '@/records/trip';

export const POLL_INTERVAL = 10_000;
export const MAX_POLL_DURATION = 300_000;

interface Found {
  trips: RelatedTrip[];
  /** The backend's search is finished. */
  complete: boolean;
  /** More may come. */
  polling: boolean;
}
export type RelatedTripsUpdate = Found | { error: true };
type Listener = (update: RelatedTripsUpdate) => void;

interface Search {
  listeners: Set<Listener>;
  startedAt: number;
  last: Found | null;
  cancel: () => void;
}

/** Searches that are still followed, by the id of their trip. */
const searches = new Map<string, Search>();

async function ask(tripId: number): Promise<Pick<Found, 'trips' | 'complete'> | null> {
  try {
    const answer = await apiFetch(
      apiPath`/trips/${tripId}/relevant_trips_status?locale=${getCurrentLocale()}`,
    );
    if (!answer.ok) return null;
    const { trips, complete } = await readJSON<Partial<Found>>(answer);
    return { trips: trips ?? [], complete: complete ?? false };
  } catch (error) {
    console.warn('Failed to fetch related trips:', error);
    return null;
  }
}

function end(key: string, search: Search): void {
  search.cancel();
  if (searches.get(key) === search) searches.delete(key);
}

function tell({ listeners }: Search, update: RelatedTripsUpdate): void {
  for (const listener of [...listeners])
    try {
      listener(update);
    } catch (error) {
      console.warn('Related trips listener failed:', error);
    }
}

async function look(key: string, tripId: number, search: Search): Promise<void> {
  const found = await ask(tripId);
  // Everybody has left meanwhile, and a newer search may be under way.
  if (searches.get(key) !== search) return;
  if (!found) {
    end(key, search);
    return tell(search, { error: true });
  }
  const polling = !found.complete && clock.isWithin(MAX_POLL_DURATION, search.startedAt);
  search.last = { ...found, polling };
  if (polling) search.cancel = clock.after(POLL_INTERVAL, () => void look(key, tripId, search));
  else end(key, search);
  tell(search, search.last);
}

/**
 * Follows the backend's search for trips like this one, which goes on after the trip is planned. All
 * cards of a trip share one search.
 */
export function subscribeRelatedTrips(tripId: number, listener: Listener): () => void {
  const key = String(tripId);
  let search = searches.get(key);
  if (search) {
    search.listeners.add(listener);
    if (search.last) listener(search.last);
  } else {
    search = { listeners: new Set([listener]), startedAt: clock.now(), last: null, cancel() {} };
    searches.set(key, search);
    void look(key, tripId, search);
  }
  const joined = search;
  return () => {
    joined.listeners.delete(listener);
    if (!joined.listeners.size) end(key, joined);
  };
}
