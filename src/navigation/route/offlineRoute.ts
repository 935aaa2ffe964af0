import type { Position } from '@/trips/facts/position';

import type { NavigationSegment } from './navigationRoute.types';
import { lastPass, nearestPoint } from './nearestPoint';
import { addOffRoadLastLeg, wholePath } from './offRoad';
import { densePath, lengthOf } from './path';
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

/**
 * What of a known line leads from where the traveller is to the goal. It begins on the line: nobody
 * knows the streets that lead there. Empty when it leads nowhere.
 */
export function lineToGoal(
  from: Position | null,
  line: readonly Position[],
  goal: Position,
): Position[] {
  const { path } = densePath(line);
  const toGoal = path.slice(0, nearestPoint(goal, path).index + 1);
  // A day passes some streets twice.
  const ahead = from ? toGoal.slice(lastPass(from, toGoal)) : toGoal;
  return ahead.length > 1 ? ahead : [];
}

/** Along a known line, and straight on where it ends too early. */
export function routeAlong(
  path: Position[],
  goal: Position,
  mode: TravelMode,
  timing: Timing | null,
): { path: Position[]; segments: NavigationSegment[] } {
  const metres = lengthOf(path);
  const seconds = timing ? (timing.duration * metres) / timing.distance : estimateETA(metres, mode);
  return addOffRoadLastLeg({ path, segments: [wholePath(path, metres, seconds)] }, goal, mode);
}
