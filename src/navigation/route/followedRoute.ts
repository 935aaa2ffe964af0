import type { Position } from '@/trips/facts/position';

import type { NavigationSegment, NavigationStep, RoadWay } from './navigationRoute.types';
import { densePath, metresAlong } from './path';
import { type PlacedStep, placeStepsOnPath } from './steps';

/** A route as it is followed: dense enough to tell where on it somebody is, and measured. */
export interface FollowedRoute {
  path: Position[];
  /** Metres from the start to each point. */
  along: Float64Array;
  segments: NavigationSegment[];
  steps: PlacedStep[];
}

export function followedRoute({
  path,
  segments,
  steps,
}: Omit<RoadWay, 'steps'> & { steps?: NavigationStep[] }): FollowedRoute {
  const dense = densePath(path);
  return {
    path: dense.path,
    along: metresAlong(dense.path),
    segments: segments.map((segment) => ({
      ...segment,
      startIndex: dense.placeOf(segment.startIndex),
      endIndex: dense.placeOf(segment.endIndex),
    })),
    steps: placeStepsOnPath(steps ?? [], dense.path),
  };
}
