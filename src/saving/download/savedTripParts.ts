import type { TripParts } from './tripParts';

import { mapPackManager } from '@/maps/packs/mapPackManager';
import { storedPlanCovers } from '@/maps/packs/packCoverage';
import { planMapPackRegions } from '@/maps/packs/planMapPackRegions';
import {
  findExpiredNavRouteKeys,
  findRedundantCachedSegmentKeys,
  findSupersededNormalizedDirectionKeys,
} from '@/maps/legs/directionCleanup';
import { directionsCacheManager } from '@/maps/legs/directionsCacheManager';
import { fetchAndCacheRoute, isRouteCachedNormalized } from '@/maps/legs/fetchAndCacheRoute';
import { roadGraphStore } from '@/maps/streets/streetFiles';

export const savedRoutes: TripParts['directions'] = {
  isCached: isRouteCachedNormalized,
  fetchAndCache: fetchAndCacheRoute,
  getPath: async (trip, dayId) =>
    (await directionsCacheManager.getOfflineDirections(trip, dayId))?.directionsPath ?? null,
  findEvictableKeys: async (keys) => [
    ...(await findSupersededNormalizedDirectionKeys(keys)),
    ...findRedundantCachedSegmentKeys(keys),
    ...(await findExpiredNavRouteKeys(keys)),
  ],
};

export const savedMaps: TripParts['mapPacks'] = {
  covers: async (trip, points) =>
    storedPlanCovers(await mapPackManager.getMapPack(trip), planMapPackRegions(points)),
  download: (trip, points, { signal, onPercentage }) =>
    mapPackManager.downloadMapPack(trip, points, {
      signal,
      onProgress: ({ percentage }) => onPercentage(percentage),
    }),
  getSize: async (trip) => (await mapPackManager.getMapPack(trip))?.size ?? 0,
  getTotalSize: mapPackManager.getTotalSize,
  remove: mapPackManager.deleteMapPack,
  clearAll: mapPackManager.clearAll,
};

export const savedStreets: Omit<TripParts['streets'], 'supports'> = {
  request: roadGraphStore.requestRoadGraph,
  download: (trip, { signal, onFraction }) =>
    roadGraphStore.downloadRoadGraph(trip, { signal, onProgress: onFraction }),
  getBytes: roadGraphStore.getRoadGraphBytes,
  getTotalBytes: async () =>
    [...(await roadGraphStore.getAllRoadGraphBytes()).values()].reduce(
      (sum, size) => sum + size,
      0,
    ),
  remove: roadGraphStore.deleteRoadGraph,
  clearAll: roadGraphStore.clearAllRoadGraphs,
};
