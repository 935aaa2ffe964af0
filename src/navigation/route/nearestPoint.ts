import { metresBetween, type Position } from '@/trips/facts/position';

export interface PointOnRoute {
  /** -1 where there is no path. */
  index: number;
  /** Metres. */
  distance: number;
}

const NOWHERE: PointOnRoute = { index: -1, distance: Infinity };
const METRES_A_DEGREE = 111_195;
/** A way may pass a place twice, and the phone's position is no better than this. */
const AS_NEAR_M = 15;
/** One may have walked back a little since the last look. */
const BACK = 2;

/** Roughly, and squared: it is asked of every point of a long route at each step. */
function nearness({ latitude, longitude }: Position, path: readonly Position[]): Float64Array {
  const width = METRES_A_DEGREE * Math.cos((latitude * Math.PI) / 180);
  const near = new Float64Array(path.length);
  for (let i = 0; i < path.length; i++) {
    const north = (path[i].latitude - latitude) * METRES_A_DEGREE;
    const east = (path[i].longitude - longitude) * width;
    near[i] = north * north + east * east;
  }
  return near;
}

const leastOf = (near: Float64Array): number => {
  let index = 0;
  for (let i = 1; i < near.length; i++) if (near[i] < near[index]) index = i;
  return index;
};

/** The point of a path next to a place, wherever on the path it is. */
export function nearestPoint(place: Position, path: readonly Position[]): PointOnRoute {
  if (!path.length) return NOWHERE;
  const index = leastOf(nearness(place, path));
  return { index, distance: metresBetween(place, path[index]) };
}

/**
 * Where on its route a traveller is who was at `hint` before. Where the way there and the way back
 * are the same street, or where the route crosses itself, it is the pass that comes next.
 */
export function findNearestPointOnRoute(
  place: Position,
  path: readonly Position[],
  hint = 0,
): PointOnRoute {
  if (!path.length) return NOWHERE;
  const near = nearness(place, path);
  const nearest = leastOf(near);
  const enough = (Math.sqrt(near[nearest]) + AS_NEAR_M) ** 2;
  const isPass = (i: number) =>
    near[i] <= enough && !(near[i - 1] < near[i]) && !(near[i + 1] <= near[i]);
  let index = Math.max(0, hint - BACK);
  while (index < near.length && !isPass(index)) index++;
  if (index === near.length) index = nearest;
  return { index, distance: metresBetween(place, path[index]) };
}
