import { isNetworkError } from '@/core/client/networkErrors';

import { computeDirections, MAX_COMPUTE_WAYPOINTS } from './backendSegments';
import { findKnownLeg } from './knownLegs';
import { type LegModes, requestMode } from './legModes';
import { computeSegmentTravelMode } from './legTransport';
import type { DayMode, GoogleTravelMode, LocatedWaypoint, RouteSegment } from './route.types';
import { segmentEndOf, straightSegment } from './segments';

interface RouteOptions {
  dayItineraries?: DayMode[];
  precomputedSegments?: LegModes | null;
  fallbackMode?: GoogleTravelMode;
}

/** Legs that are asked for together: from the waypoint `start` to the waypoint `end`. */
interface Run {
  /**
   * Both are positions of waypoints. Leg i goes from waypoint i to i + 1, so a run holds the legs
   * from `start` to `end` - 1.
   */
  start: number;
  end: number;
}

/** Each leg of a route with what is asked for it. */
function legsOf(waypoints: LocatedWaypoint[], options: RouteOptions) {
  const { dayItineraries: days = [], precomputedSegments, fallbackMode } = options;
  return waypoints.slice(1).map((to, i) => {
    const from = waypoints[i];
    // Null means that this leg is not to be requested.
    const mode = requestMode(i, waypoints, days, precomputedSegments);
    const ruled = computeSegmentTravelMode(from, to, i, days, fallbackMode);
    return {
      mode,
      ruled,
      ends: { index: i, origin: segmentEndOf(from), destination: segmentEndOf(to) },
      straight: (): RouteSegment => ({ ...straightSegment(i, from, to), ...ruled }),
      known: (legs?: RouteSegment[]) => findKnownLeg(legs, from, to, [mode, ruled.travelMode]),
    };
  });
}

/**
 * A leg without a mode ends a run: [driving, null, driving, driving] gives the runs 0 to 1 and 2
 * to 4.
 */
function runsOf(modes: (GoogleTravelMode | null)[]): Run[] {
  const runs: Run[] = [];
  modes.forEach((mode, i) => {
    if (!mode) return;
    const last = runs.at(-1);
    // With a limit of 25 waypoints, a run from 0 still takes leg 23 and then ends at 24; leg 24
    // opens the next run.
    if (last?.end === i && i - last.start < MAX_COMPUTE_WAYPOINTS - 1) last.end++;
    else runs.push({ start: i, end: i + 1 });
  });
  return runs;
}

/**
 * The lines of a route, one a leg, with as few requests as the backend allows. Where a request
 * fails, known legs stand in; all other gaps become straight lines.
 */
export async function computeRouteSegments(
  waypoints: LocatedWaypoint[],
  options: RouteOptions & { loadKnownLegs?: () => Promise<RouteSegment[]> } = {},
): Promise<{ segments: RouteSegment[]; failed: boolean }> {
  const legs = legsOf(waypoints, options);
  const routed = new Map<number, RouteSegment>();
  const unanswered = new Set<number>();

  await Promise.all(
    runsOf(legs.map(({ mode }) => mode)).map(async ({ start, end }) => {
      const points = waypoints.slice(start, end + 1).map(({ latitude, longitude, name }, i) => ({
        latitude,
        longitude,
        name,
        mode: start + i < end ? legs[start + i].mode : null,
      }));
      try {
        for (const segment of await computeDirections(points)) {
          // An index outside the run would overwrite the leg of another request.
          const isOfRun = segment.index >= 0 && start + segment.index < end;
          if (isOfRun && !segment.isFallback && segment.coordinates.length > 1)
            routed.set(start + segment.index, segment);
        }
      } catch (error) {
        if (!isNetworkError(error))
          console.warn(`[SegmentRoute] Backend directions failed for legs ${start}-${end}:`, error);
        // The error stays within its run, so the other requests still deliver their lines.
        for (let leg = start; leg < end; leg++) unanswered.add(leg);
      }
    }),
  );

  // Waits for all runs, so known legs are loaded at most once, and only after a failure. If
  // loading them fails too, straight lines remain.
  const known = unanswered.size
    ? await options.loadKnownLegs?.().catch((): RouteSegment[] => [])
    : undefined;
  const segments = legs.map(({ ruled, ends, straight, known: find }, i): RouteSegment => {
    const found = routed.get(i);
    if (found)
      return {
        ...found,
        ...ends,
        ...ruled,
        distance: found.distance ?? 0,
        duration: found.duration ?? 0,
      };
    // A leg that was answered without a usable line is not in `unanswered`, and so stays straight
    // even if an older line is known.
    const remembered = unanswered.has(i) && find(known);
    return remembered ? { ...remembered, ...ends } : straight();
  });
  return { segments, failed: unanswered.size > 0 };
}

/** The lines of a route from known legs alone. `missing` counts the roads that nobody knows. */
export function reuseKnownLegs(
  waypoints: LocatedWaypoint[],
  knownLegs: RouteSegment[],
  options: RouteOptions = {},
): { segments: RouteSegment[]; missing: number } {
  let missing = 0;
  const segments = legsOf(waypoints, options).map(({ mode, ends, straight, known }) => {
    const found = mode && known(knownLegs);
    if (found) return { ...found, ...ends };
    // Legs without a mode are straight by nature and do not count as missing.
    if (mode) missing++;
    return straight();
  });
  return { segments, missing };
}
