import type { TripRef } from '@/records/tripAddress';
import type { Position } from '@/trips/facts/position';

import { fetchDirectionSegments } from './backendSegments';
import { computeRouteSegments } from './computeRouteSegments';
import { directionsCacheManager, type RouteDay } from './directionsCacheManager';
import { fallbackModeOf, getPrimaryTravelMode } from './legModes';
import type { DayMode, RouteSegment } from './route.types';
import { hashRouteWaypoints } from './routeHash';
import { directionsOf, segmentsMatchWaypoints } from './segments';
import { simplifySegmentsForAnimation } from './simplifyPath';

interface RouteJob {
  /** For the log. */
  name: string;
  dayId: RouteDay;
  waypoints: Position[];
  dayItineraryModes?: DayMode[];
  /** Where the backend keeps the lines of this route. */
  backendResourceId?: number;
  backendResourceType?: string;
  /** Of a public trip: the backend shows its lines to nobody else. */
  shareToken?: string | null;
  signal?: AbortSignal;
}

async function findSegments(job: RouteJob): Promise<RouteSegment[]> {
  const { waypoints, dayItineraryModes = [], backendResourceId: id, shareToken } = job;
  if (id && job.backendResourceType) {
    const saved = await fetchDirectionSegments({ type: job.backendResourceType, id, shareToken });
    if (segmentsMatchWaypoints(saved, waypoints)) return saved;
  }
  // Days that agree are one to the rules for legs, which else look for a day a leg.
  const { isUniform } = getPrimaryTravelMode(dayItineraryModes);
  const { segments, failed } = await computeRouteSegments(waypoints, {
    dayItineraries: isUniform ? dayItineraryModes.slice(0, 1) : dayItineraryModes,
    fallbackMode: fallbackModeOf(dayItineraryModes),
  });
  // Half a route would pass for a whole one ever after.
  if (failed) throw new Error('A part of the route could not be computed');
  return segments;
}

/** Keeps the lines of a route for the time without a network. Answers whether there are any. */
export async function fetchAndCacheRoute(trip: TripRef, job: RouteJob): Promise<boolean> {
  try {
    const segments = simplifySegmentsForAnimation(await findSegments(job));
    if (!segments.length || job.signal?.aborted) return false;
    const directions = directionsOf(segments);
    const { saveCachedSegments, saveCachedNormalizedDirections, saveOfflineDirections } =
      directionsCacheManager;
    await saveCachedSegments(trip, job.dayId, segments);
    const routeHash = hashRouteWaypoints(job.waypoints);
    await saveCachedNormalizedDirections(trip, job.dayId, routeHash, directions);
    await saveOfflineDirections(trip, job.dayId, directions);
    return true;
  } catch (error) {
    console.warn(`[DirectionsDownloader] No directions for ${job.name}:`, error);
    return false;
  }
}

export async function isRouteCachedNormalized(
  trip: TripRef,
  day: RouteDay,
  waypoints: Position[],
): Promise<boolean> {
  const routeHash = hashRouteWaypoints(waypoints);
  const found = await directionsCacheManager.getCachedNormalizedDirections(trip, day, routeHash);
  return !!found?.segments.length;
}
