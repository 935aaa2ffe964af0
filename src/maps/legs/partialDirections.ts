import { createStateStore } from '@/core/tools/createStateStore';
import { latest } from '@/core/tools/latest';
import type { TripAddress } from '@/records/tripAddress';

import { computeRouteSegments, reuseKnownLegs } from './computeRouteSegments';
import { directionsCacheManager, type RouteDay } from './directionsCacheManager';
import { fallbackModeOf, getPrimaryTravelMode, type LegModes } from './legModes';
import type { DayMode, GoogleTravelMode, LocatedWaypoint, RouteSegment } from './route.types';
import { isRoadLeg, segmentsMatchWaypoints, straightSegment } from './segments';
import { simplifySegmentsForAnimation } from './simplifyPath';

export interface PartialRoute {
  waypoints: LocatedWaypoint[];
  days: DayMode[];
  /** For legs of which the days don't say how people travel. */
  fullRouteTravelMode?: GoogleTravelMode;
  precomputedSegments?: LegModes | null;
  /** Absent for a draft, of which nothing is kept on the phone. */
  trip?: TripAddress;
  /** Absent for the whole trip. */
  dayId?: number | null;
}

interface Shown {
  /** The route that the segments belong to. */
  routeKey: string | null;
  segments: RouteSegment[];
  isLoading: boolean;
  error: string | null;
}

/** A route is another one when its places change, or how people travel between them. */
export const partialRouteKey = ({ waypoints, precomputedSegments }: PartialRoute): string =>
  waypoints
    .map(({ latitude, longitude }, i) => {
      const leg = precomputedSegments?.segments[i];
      const mode = leg && (leg.supportsDirections ? leg.googleTravelMode : 'straight');
      return [latitude.toFixed(6), longitude.toFixed(6), mode].join();
    })
    .join('|');

const straightLines = (waypoints: LocatedWaypoint[]): RouteSegment[] =>
  waypoints.slice(1).map((to, i) => straightSegment(i, waypoints[i], to));

/** The lines of a route that changes while it is shown, and that may have roads only in part. */
export function createPartialDirections() {
  const shown = createStateStore<Shown>(
    { routeKey: null, segments: [], isLoading: false, error: null },
    { name: 'PartialDirections' },
  );
  const runs = latest();

  async function findSegments(route: PartialRoute, seen: RouteSegment[]) {
    const { waypoints, days, trip, precomputedSegments } = route;
    const day: RouteDay = route.dayId || 'overview';
    const kept = (trip && (await directionsCacheManager.getCachedSegments(trip, day))) ?? [];
    // Straight lines are worth another try.
    const hasRoads = kept.some(isRoadLeg);
    if (hasRoads && segmentsMatchWaypoints(kept, waypoints)) return { segments: kept };

    const { segments, failed } = await computeRouteSegments(waypoints, {
      dayItineraries: days,
      precomputedSegments,
      fallbackMode: fallbackModeOf(days, route.fullRouteTravelMode),
      loadKnownLegs: async () => [...seen, ...kept],
    });
    const thinned = simplifySegmentsForAnimation(segments);
    const isWhole = !failed && thinned.some(isRoadLeg);
    return { segments: thinned, keep: trip && isWhole ? { trip, day } : undefined };
  }

  async function load(route: PartialRoute, again = false): Promise<void> {
    const { waypoints, days, precomputedSegments } = route;
    const routeKey = partialRouteKey(route);
    const { routeKey: last, segments: seen } = shown.state;
    if (!again && last === routeKey) return;
    const isCurrent = runs.begin();
    const show = (change: Partial<Shown>) =>
      shown.setState({ routeKey, isLoading: false, error: null, ...change });

    if (waypoints.length < 2) return show({ segments: [] });
    if (!getPrimaryTravelMode(days).supportsDirections)
      return show({ segments: straightLines(waypoints) });

    // An edit shows at once: legs that stay keep their roads, those of new stops are still to come.
    const known = reuseKnownLegs(waypoints, seen, { dayItineraries: days, precomputedSegments });
    const isPart = known.segments.some(isRoadLeg);
    show({ segments: isPart ? known.segments : [], isLoading: true });
    try {
      const { segments, keep } = await findSegments(route, seen);
      if (!isCurrent()) return;
      show({ segments });
      if (keep) await directionsCacheManager.saveCachedSegments(keep.trip, keep.day, segments);
    } catch (error) {
      if (!isCurrent()) return;
      console.error(`[usePartialDirections] Error (${waypoints.length} waypoints):`, error);
      const message = (error as Error | null)?.message || 'Failed to load directions';
      show({ segments: straightLines(waypoints), error: message });
    }
  }

  return { getState: shown.getState, subscribe: shown.subscribeVoid, load };
}
