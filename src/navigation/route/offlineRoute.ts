import type { Position } from '@/trips/facts/position';

import type { NavigationSegment } from './navigationRoute.types';
import { nearestPoint } from './nearestPoint';
import { addOffRoadLastLeg, wholePath } from './offRoad';
import { lengthOf, straightLegPoints } from './path';
import { estimateETA, type TravelMode } from './travel';

interface Timing {
  distance: number;
  duration: number;
}

/** How long a known way takes, or null where it doesn't say. */
export function timingOf(segments: readonly NavigationSegment[] = []): Timing | null {
  const sum = (field: keyof Timing) =>
    segments.reduce((total, segment) => total + (segment[field] || 0), 0);
  const timing = { distance: sum('distance'), duration: sum('duration') };
  return timing.distance > 0 && timing.duration > 0 ? timing : null;
}

function way(path: Position[], mode: TravelMode, timing: Timing | null) {
  const metres = lengthOf(path);
  const seconds = timing ? (timing.duration * metres) / timing.distance : estimateETA(metres, mode);
  return { path, segments: [wholePath(path, metres, seconds)] };
}

/**
 * A known line, joined straight to where the traveller is and left where it passes the goal. Without
 * a line, straight to the goal. Null when nobody knows where to start.
 */
export function buildOfflineRoute(
  from: Position | null,
  line: readonly Position[],
  goal: Position,
  mode: TravelMode,
  timing: Timing | null = null,
): { path: Position[]; segments: NavigationSegment[] } | null {
  if (line.length < 2) return from && way(straightLegPoints(from, goal), mode, null);
  const toGoal = line.slice(0, nearestPoint(goal, line).index + 1);
  const joinAt = from ? nearestPoint(from, toGoal).index : 0;
  const path = from
    ? [...straightLegPoints(from, toGoal[joinAt]).slice(0, -1), ...toGoal.slice(joinAt)]
    : toGoal;
  const whole = addOffRoadLastLeg(way(path, mode, timing), goal, mode);
  return whole.path.length > 1 ? whole : null;
}
