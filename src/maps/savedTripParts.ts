/*
 * Fits the route cache and the map packs to the shape that the trip download expects of its parts.
 * Most entries hand a call straight on; the others translate arguments or turn a missing record
 * into null, or 0 for a size.
 */
import type { TripParts } from '@/trips/store/download/tripParts';

import { mapPackManager } from './packs/mapPackManager';
import { storedPlanCovers } from './packs/packCoverage';
import { planMapPackRegions } from './packs/planMapPackRegions';
import {
  findExpiredNavRouteKeys,
  findRedundantCachedSegmentKeys,
  findSupersededNormalizedDirectionKeys,
} from './routes/directionCleanup';
import { directionsCacheManager } from './routes/directionsCacheManager';
import { fetchAndCacheRoute, isRouteCachedNormalized } from './routes/fetchAndCacheRoute';

export const savedRoutes: TripParts['directions'] = {
  isCached: isRouteCachedNormalized,
  fetchAndCache: fetchAndCacheRoute,
  getPath: async (tripId, dayId) =>
    (await directionsCacheManager.getOfflineDirections(tripId, dayId))?.directionsPath ?? null,
  // All three finders get the full list of keys, and their results are joined without removing
  // duplicates.
  findEvictableKeys: async (keys) => [
    ...(await findSupersededNormalizedDirectionKeys(keys)),
    ...findRedundantCachedSegmentKeys(keys),
    ...(await findExpiredNavRouteKeys(keys)),
  ],
};

export const savedMaps: TripParts['mapPacks'] = {
  // Plans regions afresh from the points given and compares them with the stored pack, so that
  // stops added since the download can show up as not covered.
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
