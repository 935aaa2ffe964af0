/*
 * Keeps a store that tells whether one trip opens from its copy and what that copy holds. look
 * reads both together, and watch runs it at once and again after changes, until the function it
 * returned is called. setOfflineMode only saves the preference: the store follows through a later
 * look.
 */
import { createStateStore } from '@/core/tools/createStateStore';
import { latest } from '@/core/tools/latest';
import { isSameTrip, type TripRef } from '@/records/tripAddress';
import {
  isOfflineMode,
  subscribeToOfflineModeChanges,
  saveOfflineModePreference,
} from '@/trips/copies/offlineMode';
import { downloadManager } from './download/downloadManager';
import { tripCache, type TripCacheInfo } from '@/trips/copies/tripCache';

interface SavedCopyState {
  /** The trip opens from its copy, also while there is a network. */
  isOfflineMode: boolean;
  /** Null until the phone was looked through. */
  copy: TripCacheInfo | null;
}

/**
 * Used when the copy could not be read. Unlike null, it says that a look has taken place.
 */
const NO_COPY: TripCacheInfo = {
  cached: false,
  sizeBytes: 0,
  downloadedAt: null,
  tripUpdatedAt: null,
  lacks: [],
};

/** The copy of one trip on this phone, followed for as long as `watch` runs. */
export function savedCopy(trip: TripRef) {
  const store = createStateStore<SavedCopyState>(
    { isOfflineMode: false, copy: null },
    { name: 'SavedCopy' },
  );
  const looks = latest();

  async function look(): Promise<TripCacheInfo> {
    const isCurrent = looks.begin();
    const [on, copy] = await Promise.all([
      isOfflineMode(trip),
      downloadManager.getTripOfflineInfo(trip).catch((error) => {
        console.warn('[useOfflineMode] Error checking cached trip:', error);
        return NO_COPY;
      }),
    ]);
    // Looks may overlap, and a slow early one must not overwrite what a newer one found. The
    // caller gets its own result either way.
    if (isCurrent()) store.replaceState({ isOfflineMode: on, copy });
    return copy;
  }

  return {
    store,
    look,
    setOfflineMode: (enabled: boolean) => saveOfflineModePreference(trip, enabled),
    watch(): () => void {
      void look();
      const stop = [
        tripCache.onChange((changed) => {
          // A change that names no trip may concern this one too, so it also leads to a look.
          if (!changed || isSameTrip(changed, trip)) void look();
        }),
        subscribeToOfflineModeChanges((changed) => {
          if (isSameTrip(changed, trip)) void look();
        }),
      ];
      return () => {
        // Keeps a look still under way from writing to the store after the watch has ended.
        looks.cancel();
        stop.forEach((end) => end());
      };
    },
  };
}
