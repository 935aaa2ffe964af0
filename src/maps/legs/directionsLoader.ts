/*
 * Keeps the lines of one map in a store and refills it through findDirections. `load` marks the
 * store as loading, searches with the segments on screen as known legs, shows the result and only
 * then hands its legs to the cache. The last route key and the runs live in the closure, so each
 * loader has its own.
 */
import { createStateStore } from '@/core/tools/createStateStore';
import { latest } from '@/core/tools/latest';

import { directionsCacheManager } from './directionsCacheManager';
import { findDirections, type FoundDirections, type RouteToFind } from './findDirections';

export interface DirectionsState extends Omit<FoundDirections, 'directionsPath' | 'source'> {
  directionsPath: FoundDirections['directionsPath'] | null;
  source: FoundDirections['source'] | null;
  isLoading: boolean;
}

export const NO_DIRECTIONS: DirectionsState = {
  segments: [],
  directionsPath: null,
  waypointTimings: [],
  source: null,
  error: null,
  isLoading: false,
};

/** The lines that one map shows. They stay until those of the next route are there. */
export function createDirectionsLoader() {
  const shown = createStateStore(NO_DIRECTIONS, { name: 'Directions' });
  const runs = latest();
  let loaded: string | null = null;

  async function load(route: RouteToFind, again = false): Promise<void> {
    if (route.waypoints.length < 2 || (!again && loaded === route.routeKey)) return;
    // Set before the wait, so a second call with the same key returns at once while the first
    // still runs.
    loaded = route.routeKey;
    const isCurrent = runs.begin();
    shown.setState({ isLoading: true, error: null });
    const found = await findDirections(route, shown.state.segments);
    // A result that a newer run has overtaken is neither shown nor stored.
    if (!isCurrent()) return;
    shown.setState({ ...found, isLoading: false });

    const { trip, routeKey } = route;
    const day = route.dayId || 'overview';
    const { segments, directionsPath, waypointTimings, source } = found;
    directionsCacheManager.rememberDayLegs(trip, day, segments);
    // Fallback lines are not written: the next search would find them in the cache and stop there.
    if (source === 'backend')
      await directionsCacheManager.saveCachedNormalizedDirections(trip, day, routeKey, {
        segments,
        directionsPath,
        waypointTimings,
      });
  }

  return { getState: shown.getState, subscribe: shown.subscribeVoid, load };
}
