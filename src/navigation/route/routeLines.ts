import type { Position } from '@/trips/facts/position';

import type { FollowedRoute } from './followedRoute';
import { offRoadLegOf } from './offRoad';

interface Seen {
  nearest?: number;
  at: Position | null;
  isOffRoute: boolean;
  onLastMile: boolean;
}

/** What of the road lies ahead: the points of the path from one to another, both among them. */
export interface RoadAhead {
  /** The traveller, where they are on it. */
  start: Position | null;
  from: number;
  to: number;
}

const NO_ROAD: RoadAhead = { start: null, from: 0, to: 0 };

/** What the map draws: the road ahead, and the straight line beyond it. */
export function routeDisplayLines(
  { path, segments }: Pick<FollowedRoute, 'path' | 'segments'>,
  { nearest = -1, at, isOffRoute, onLastMile }: Seen,
): { road: RoadAhead; offRoad: [Position, Position] | null } {
  const last = path.length - 1;
  if (last < 1) return { road: NO_ROAD, offRoad: null };
  const leg = offRoadLegOf(segments);
  const to = leg ? Math.min(leg.startIndex, last) : last;
  if (leg && (onLastMile || !to)) return { road: NO_ROAD, offRoad: [at ?? path[to], path[last]] };
  const start = isOffRoute || nearest < 0 ? null : at;
  const from = start ? Math.min(nearest + 1, to) : Math.max(0, Math.min(nearest, to - 1));
  return { road: { start, from, to }, offRoad: leg && [path[to], path[last]] };
}
