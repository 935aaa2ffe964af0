import type { Position } from '@/trips/facts/position';

import type { FollowedRoute } from './followedRoute';
import { offRoadLegOf } from './offRoad';

/** What of a line lies ahead, from the traveller on. */
export function remainingRouteLine(
  line: Position[],
  nearest = -1,
  at: Position | null = null,
  isOffRoute = false,
): Position[] {
  if (line.length < 2 || nearest < 0) return line;
  const from = Math.min(nearest, line.length - 1);
  if (isOffRoute || !at) return line.slice(Math.min(from, line.length - 2));
  const ahead = line.slice(from + 1);
  return [at, ...(ahead.length ? ahead : line.slice(-1))];
}

interface Seen {
  nearest?: number;
  at: Position | null;
  isOffRoute: boolean;
  onLastMile: boolean;
}

/** What the map draws: the road ahead, and the straight line beyond it. */
export function routeDisplayLines(
  { path, segments }: Pick<FollowedRoute, 'path' | 'segments'>,
  { nearest, at, isOffRoute, onLastMile }: Seen,
): { road: Position[]; offRoad: [Position, Position] | null } {
  const leg = offRoadLegOf(segments);
  if (!leg || path.length < 2)
    return { road: remainingRouteLine(path, nearest, at, isOffRoute), offRoad: null };
  const join = Math.min(leg.startIndex, path.length - 1);
  const end = path[path.length - 1];
  if (onLastMile || !join) return { road: [], offRoad: [at ?? path[join], end] };
  const road = path.slice(0, join + 1);
  return {
    road: remainingRouteLine(road, nearest && Math.min(nearest, join), at, isOffRoute),
    offRoad: [path[join], end],
  };
}
