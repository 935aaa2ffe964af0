import { offerTripParts } from '@/trips/store/download/tripParts';

const routes = async () => (await import('./savedTripParts')).savedRoutes;
const packs = async () => (await import('./savedTripParts')).savedMaps;

/** Lets the trips that are saved for offline use have their ways and maps. */
export function startMaps(): void {
  offerTripParts({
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
