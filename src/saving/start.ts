import { session } from '@/core/session/session';

import { offerTripParts } from './download/tripParts';

const owner = () => import('./offlineDataOwner');
const styledMaps = () => import('@/trips/copies/caches/styledMapImages');
const routes = async () => (await import('./download/savedTripParts')).savedRoutes;
const packs = async () => (await import('./download/savedTripParts')).savedMaps;

/** Before the session is restored. The downloader loads when an account needs it. */
export function startSaving(): void {
  session.onEntering(async (user) => (await owner()).claimOfflineData(user));
  session.onEnding({
    // An expired session keeps the downloads: the traveller may be on the way without a network.
    async clear({ reason }) {
      if (reason === 'signedOut') await (await owner()).releaseOfflineData();
    },
  });
  offerTripParts({
    styledMaps: { cacheImages: async (urls) => (await styledMaps()).cacheStyledMapImages(urls) },
    directions: {
      isCached: async (...route) => (await routes()).isCached(...route),
      fetchAndCache: async (...route) => (await routes()).fetchAndCache(...route),
      getPath: async (...day) => (await routes()).getPath(...day),
      findEvictableKeys: async (keys) => (await routes()).findEvictableKeys(keys),
    },
    mapPacks: {
      covers: async (...trip) => (await packs()).covers(...trip),
      download: async (...trip) => (await packs()).download(...trip),
      getSize: async (tripId) => (await packs()).getSize(tripId),
      getTotalSize: async () => (await packs()).getTotalSize(),
      remove: async (tripId) => (await packs()).remove(tripId),
      clearAll: async () => (await packs()).clearAll(),
    },
  });
}
