import { createStateStore } from '@/core/tools/createStateStore';
import { latest } from '@/core/tools/latest';
import {
  isOfflineMode,
  subscribeToOfflineModeChanges,
  saveOfflineModePreference,
} from '@/trips/copies/offlineMode';
import { downloadManager } from './download/downloadManager';
import { tripCache, type TripCacheInfo } from '@/trips/copies/tripCache';

export interface SavedCopyState {
  /** The trip opens from its copy, also while there is a network. */
  isOfflineMode: boolean;
  /** Null until the phone was looked through. */
  copy: TripCacheInfo | null;
}

const NO_COPY: TripCacheInfo = {
  cached: false,
  sizeBytes: 0,
  downloadedAt: null,
  tripUpdatedAt: null,
  localChangesPending: false,
  isPartial: false,
};

/** The copy of one trip on this phone, followed for as long as `watch` runs. */
export function savedCopy(tripId: number, tripType: string) {
  const store = createStateStore<SavedCopyState>(
    { isOfflineMode: false, copy: null },
    { name: 'SavedCopy' },
  );
  const looks = latest();

  async function look(): Promise<TripCacheInfo> {
    const isCurrent = looks.begin();
    const [on, copy] = await Promise.all([
      isOfflineMode(tripId, tripType),
      downloadManager.getTripOfflineInfo(tripId, tripType).catch((error) => {
        console.warn('[useOfflineMode] Error checking cached trip:', error);
        return NO_COPY;
      }),
    ]);
    if (isCurrent()) store.replaceState({ isOfflineMode: on, copy });
    return copy;
  }

  return {
    store,
    look,
    setOfflineMode: (enabled: boolean) => saveOfflineModePreference({ tripId, tripType, enabled }),
    watch(): () => void {
      void look();
      const stop = [
        tripCache.onChange((trip) => {
          if (!trip || (trip.tripId === tripId && trip.tripType === tripType)) void look();
        }),
        subscribeToOfflineModeChanges((change) => {
          if (change.tripId === tripId && change.tripType === tripType) void look();
        }),
      ];
      return () => {
        looks.cancel();
        stop.forEach((end) => end());
      };
    },
  };
}
