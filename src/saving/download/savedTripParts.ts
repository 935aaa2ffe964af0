import type { TripParts } from './tripParts';

import { mapPackManager } from '@/maps/packs/mapPackManager';
import { storedPlanCovers } from '@/maps/packs/packCoverage';
import { planMapPackRegions } from '@/maps/packs/planMapPackRegions';
import {
  findExpiredNavRouteKeys,
  findRedundantCachedSegmentKeys,
  findSupersededNormalizedDirectionKeys,
} from '@/maps/routes/directionCleanup';
import { directionsCacheManager } from '@/maps/routes/directionsCacheManager';
import { fetchAndCacheRoute, isRouteCachedNormalized } from '@/maps/routes/fetchAndCacheRoute';

export const savedRoutes: TripParts['directions'] = {
  isCached: isRouteCachedNormalized,
  fetchAndCache: fetchAndCacheRoute,
  getPath: async (tripId, dayId) =>
    (await directionsCacheManager.getOfflineDirections(tripId, dayId))?.directionsPath ?? null,
  findEvictableKeys: async (keys) => [
    ...(await findSupersededNormalizedDirectionKeys(keys)),
    ...findRedundantCachedSegmentKeys(keys),
    ...(await findExpiredNavRouteKeys(keys)),
  ],
};

export const savedMaps: TripParts['mapPacks'] = {
  covers: async (tripId, points) =>
    storedPlanCovers(await mapPackManager.getMapPack(tripId), planMapPackRegions(points)),
  download: (tripId, points, { signal, onPercentage }) =>
    mapPackManager.downloadMapPack(tripId, points, {
      signal,
      onProgress: ({ percentage }) => onPercentage(percentage),
    }),
  getSize: async (tripId) => (await mapPackManager.getMapPack(tripId))?.size ?? 0,
  getTotalSize: mapPackManager.getTotalSize,
  remove: mapPackManager.deleteMapPack,
  clearAll: mapPackManager.clearAll,
};
