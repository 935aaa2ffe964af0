import { clock } from '@/platform/clock/clock';
import type { FamilyKey, ValueKey } from '@/core/tools/owners';
import { storedTexts, storedValue } from '@/core/tools/stored';

import {
  pruneExpiredCache,
  pruneExpiredDetailsCache,
} from '@/trips/copies/caches/destinationCaches';
import { FEATURED_TRIPS_EVICTABLE_KEYS } from '@/trips/copies/caches/featuredTripsCache';
import { tripParts } from './tripParts';

const PROTECTED: string[] = [
  'offline_image_cache_metadata',
  'offline_map_packs_index',
  'trip_download_journal_v1',
] satisfies ValueKey[];
const PROTECTED_FAMILIES = [
  'offline_bundle:',
  'offline_directions:',
  'day_map_pins:',
  'offline_map_pack:',
  'offline_map_style:',
] satisfies FamilyKey[];

const cleanedUpAt = storedValue<number>({
  key: 'offline_store_cleanup_v1',
  read: Number,
});

/** What cannot be fetched again without a network never makes room for anything else. */
export const isProtectedKey = (key: string): boolean =>
  PROTECTED.includes(key) || PROTECTED_FAMILIES.some((family) => key.startsWith(family));

async function removeRegenerable(): Promise<number> {
  const keys = await storedTexts.keys();
  const found = [
    ...FEATURED_TRIPS_EVICTABLE_KEYS.filter((key) => keys.includes(key)),
    ...((await tripParts.directions?.findEvictableKeys(keys)) ?? []),
  ].filter((key) => !isProtectedKey(key));
  if (found.length) await storedTexts.remove(found);
  return found.length;
}

/** Makes room in the app's store. Answers how many entries went, and never fails. */
export async function evictRegenerableCaches(): Promise<number> {
  const evicted = await removeRegenerable().catch((error) => {
    console.warn('[StorageEviction] Failed to evict caches:', error);
    return 0;
  });
  return evicted + (await pruneExpiredCache()) + (await pruneExpiredDetailsCache());
}

/** Once in the life of an installation, after the update that brought trip files. */
export async function cleanUpOfflineStoreOnce(): Promise<number> {
  try {
    if ((await cleanedUpAt.get()) !== null) return 0;
    const evicted = await evictRegenerableCaches();
    await cleanedUpAt.set(clock.now());
    return evicted;
  } catch (error) {
    console.warn('[StorageEviction] One-time cleanup failed; will retry next launch:', error);
    return 0;
  }
}
