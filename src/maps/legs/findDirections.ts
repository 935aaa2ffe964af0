/*
 * Turns a route into segments, a path and timings, and says where they came from. Offline it uses
 * only what is stored or known and returns before any request; online it goes from the cache to
 * the backend's saved lines and then to computing. Errors thrown on the online way after the cache
 * lookup become a fallback result with a message. The source matters to the caller, since
 * directionsLoader stores only what is marked 'backend'.
 */
import { isNetworkError } from '@/core/client/networkErrors';
import type { TripAddress } from '@/records/tripAddress';
import { dayKindOf } from '@/trips/facts/tripKind';

import { fetchDirectionSegments } from './backendSegments';
import { computeRouteSegments, reuseKnownLegs } from './computeRouteSegments';
import { directionsCacheManager, type RouteDay } from './directionsCacheManager';
import { fallbackModeOf } from './legModes';
import type {
  DayMode,
  Directions,
  DirectionsSource,
  LocatedWaypoint,
  RouteSegment,
} from './route.types';
import { directionsOf, isRoadLeg, segmentsMatchWaypoints, stretchAlong } from './segments';
import { simplifySegmentsForAnimation } from './simplifyPath';

export interface RouteToFind {
  /** Names the route in the cache. */
  routeKey: string;
  waypoints: LocatedWaypoint[];
  days: DayMode[];
  trip: TripAddress;
  dayId?: number | null;
  isOfflineMode: boolean;
}

export interface FoundDirections extends Directions {
  source: DirectionsSource;
  error: string | null;
}

/**
 * One segment with two coordinates is enough. A stored copy whose segments are all empty or single
 * points counts as a miss, as null does.
 */
const hasLines = (directions: Directions | null): directions is Directions =>
  !!directions?.segments.some(({ coordinates }) => coordinates.length > 1);

const fromCache = ({ segments, directionsPath, waypointTimings }: Directions): FoundDirections => ({
  segments,
  directionsPath,
  waypointTimings,
  source: 'cache',
  error: null,
});

/** What the phone keeps of a route, for a time without a network. */
async function findKept({ routeKey, waypoints, trip, dayId }: RouteToFind) {
  // A missing day and day 0 both go under 'overview', the same key that directionsLoader uses when
  // it stores.
  const day: RouteDay = dayId || 'overview';
  const saved = await directionsCacheManager.getOfflineDirections(trip, day);
  if (hasLines(saved) && segmentsMatchWaypoints(saved.segments, waypoints)) return saved;
  // The saved copy does not fit these waypoints as a whole, so a stretch of it is tried, and taken
  // only if at least one of its legs runs along a road.
  const stretch = saved && stretchAlong(saved.segments, waypoints);
  if (stretch?.some(isRoadLeg)) return directionsOf(stretch);
  const cached = await directionsCacheManager.getCachedNormalizedDirections(trip, day, routeKey);
  return hasLines(cached) ? cached : null;
}

async function fetchSaved({ trip, dayId }: RouteToFind): Promise<RouteSegment[]> {
  const { shareToken, publicSource: public_source } = trip;
  const isPlain = dayKindOf(trip.type, { public_source }) === 'trip';
  const ofDay = isPlain ? 'day_itinerary' : 'user_day_itinerary';
  // With a day the request names that day, otherwise the trip itself. For a plain trip with dayId
  // 7 that gives 'day_itinerary' and 7.
  const [type, id] = dayId ? [ofDay, dayId] : [trip.type, trip.id];
  // Only a public trip with a share token can be asked for without an id. Anything else gets an
  // empty list and no request is made.
  if (!id && !(type === 'public_trip' && shareToken)) return [];
  return fetchDirectionSegments({ type, id, shareToken });
}

/**
 * The lines of a route from the cheapest source that has them: the saved copy (offline), the
 * cache, the lines that the backend keeps, new ones. Where all fail, the legs that are known and
 * straight lines: a map never stays without a way. `shown` are the lines on the screen.
 */
export async function findDirections(
  route: RouteToFind,
  shown: RouteSegment[],
): Promise<FoundDirections> {
  const { routeKey, waypoints, days: dayItineraries, trip, isOfflineMode } = route;
  const day: RouteDay = route.dayId || 'overview';
  const options = { dayItineraries, fallbackMode: fallbackModeOf(dayItineraries) };
  // A function, so that the remembered legs are read only when a branch needs them. Those on the
  // screen come first in the list.
  const loadKnownLegs = async () => [
    ...shown,
    ...(await directionsCacheManager.getKnownDayLegs(trip, day)),
  ];
  // Segments are simplified before directionsOf sees them, so the path and the timings are worked
  // out from the same points that are returned.
  const finish = (
    segments: RouteSegment[],
    source: DirectionsSource,
    error: string | null = null,
  ): FoundDirections => ({
    ...directionsOf(simplifySegmentsForAnimation(segments)),
    source,
    error,
  });

  if (isOfflineMode) {
    const kept = await findKept(route);
    if (kept) return fromCache(kept);
    const { segments, missing } = reuseKnownLegs(waypoints, await loadKnownLegs(), options);
    // A single missing leg makes the whole result a fallback.
    return finish(segments, missing ? 'fallback' : 'cache');
  }

  const cached = await directionsCacheManager.getCachedNormalizedDirections(trip, day, routeKey);
  if (hasLines(cached)) return fromCache(cached);

  try {
    const saved = await fetchSaved(route);
    if (segmentsMatchWaypoints(saved, waypoints)) return finish(saved, 'backend');
    const { segments, failed } = await computeRouteSegments(waypoints, {
      ...options,
      loadKnownLegs,
    });
    // One failed part is enough for 'fallback', even if the other legs follow roads, and so are
    // legs that are all fallbacks without a failure. Three legs with one fallback and no failure
    // still count as 'backend'.
    const isRouted = !failed && segments.some(({ isFallback }) => !isFallback);
    return finish(segments, isRouted ? 'backend' : 'fallback');
  } catch (error) {
    // Being without a network is expected and stays out of the log, but its message still reaches
    // the caller.
    if (!isNetworkError(error)) console.warn('[useNormalizedDirections] Error:', error);
    const { segments } = reuseKnownLegs(waypoints, await loadKnownLegs(), options);
    const message = (error as Error | null)?.message || 'Failed to fetch directions';
    return finish(segments, 'fallback', message);
  }
}
