import { tripCache, type TripCacheInfo } from '@/trips/copies/tripCache';
import { tripKey, type TripRef } from '@/records/tripAddress';
import type { CopyPart } from '@/trips/copies/tripBundle';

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
const known = new Map<string, Promise<TripCacheInfo | null>>();
tripCache.onChange((changed) => (changed ? known.delete(tripKey(changed)) : known.clear()));

const refOf = (id: number) => ({ id, type: 'user_trip' }) as const;

function infoOf(trip: TripRef): Promise<TripCacheInfo | null> {
  const key = tripKey(trip);
  const before = known.get(key);
  if (before) return before;
  const info = tripCache.getTripCacheInfo(trip).catch(() => {
    known.delete(key);
    return null;
  });
  known.set(key, info);
  return info;
}

/** How the travellers' own trips stand on this phone. */
export const copyStates = {
  infoOf,

  of: async (trip: Pick<UpcomingTrip, 'id' | 'updatedAt'>): Promise<CopyState> =>
    tripOfflineState(trip, await infoOf(refOf(trip.id))),

  /** What the copy has come without. */
  async lacks(id: number): Promise<readonly CopyPart[]> {
    return (await infoOf(refOf(id)))?.lacks ?? [];
  },

  /** Hears of whatever may change the answer. */
  onChange: (listener: () => void): void => void tripCache.onChange(listener),
};
