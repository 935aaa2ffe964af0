import { tripCache, type TripCacheInfo } from '@/trips/copies/tripCache';
import { hasQueuedEdits, queuedEdits } from '@/trips/edits/placeQueue';

import { isCopyBehind } from '../offlineState';
import type { UpcomingTrip } from './upcomingTrips';

/** Of the copy on this phone; "stale" when the trip has changed since. */
export type CopyState = 'saved' | 'stale' | 'missing';

function tripOfflineState(
  { updatedAt }: Pick<UpcomingTrip, 'updatedAt'>,
  copy: TripCacheInfo | null,
): CopyState {
  if (!copy?.cached) return 'missing';
  return isCopyBehind(copy, updatedAt) ? 'stale' : 'saved';
}

/** Reading a copy takes its whole text, so each is read once until it changes. */
const known = new Map<number, Promise<TripCacheInfo | null>>();
const refOf = (id: number) => ({ id, type: 'user_trip' }) as const;

function infoOf(id: number): Promise<TripCacheInfo | null> {
  const before = known.get(id);
  if (before) return before;
  const info = tripCache.getTripCacheInfo(refOf(id)).catch(() => {
    known.delete(id);
    return null;
  });
  known.set(id, info);
  return info;
}

/** How the travellers' own trips stand on this phone. */
export const copyStates = {
  async of(trip: Pick<UpcomingTrip, 'id' | 'updatedAt'>): Promise<CopyState> {
    const copy = await infoOf(trip.id);
    const localChangesPending = !!copy?.localChangesPending || hasQueuedEdits(refOf(trip.id));
    return tripOfflineState(trip, copy && { ...copy, localChangesPending });
  },

  /** Hears of whatever may change the answer. */
  onChange(listener: () => void): void {
    tripCache.onChange((changed) => {
      if (!changed) known.clear();
      else if (changed.type === 'user_trip') known.delete(changed.id);
      listener();
    });
    queuedEdits.subscribeVoid(listener);
  },
};
