import {
  calculateBearing,
  metresBetween,
  type Position,
  turnBetween,
} from '@/trips/facts/position';

interface PointOnRoute {
  /** -1 where there is no path. */
  index: number;
  /** Metres. */
  distance: number;
}

const NOWHERE: PointOnRoute = { index: -1, distance: Infinity };
const METRES_A_DEGREE = 111_195;

/** East and north of a place, in metres. */
function flatAround({ latitude, longitude }: Position) {
  const width = METRES_A_DEGREE * Math.cos((latitude * Math.PI) / 180);
  return (point: Position) => ({
    east: turnBetween(longitude, point.longitude) * width,
    north: (point.latitude - latitude) * METRES_A_DEGREE,
  });
}

/** Roughly, and squared: it is asked of every point of a long route at each step. */
function nearness(place: Position, path: readonly Position[]): Float64Array {
  const flat = flatAround(place);
  const near = new Float64Array(path.length);
  for (let i = 0; i < path.length; i++) {
    const { east, north } = flat(path[i]);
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

/** A phone's position is no better than this. */
const AS_NEAR_M = 15;

/** Where a path passes a place for the last time. */
export function lastPass(place: Position, path: readonly Position[]): number {
  const near = nearness(place, path);
  const enough = (Math.sqrt(near[leastOf(near)]) + AS_NEAR_M) ** 2;
  let index = near.findLastIndex((each) => each <= enough);
  while (near[index - 1] <= near[index]) index--;
  return index;
}

/** Where a place lies beside the line between two points: how far away, and how far along it. */
export function besideStretch(place: Position, from: Position, to: Position) {
  const [a, b] = [from, to].map(flatAround(place));
  const [east, north] = [b.east - a.east, b.north - a.north];
  const length = Math.hypot(east, north);
  const along = length ? -(a.east * east + a.north * north) / length : 0;
  const on = Math.max(0, Math.min(length, along));
  const share = length && on / length;
  return { away: Math.hypot(a.east + share * east, a.north + share * north), on };
}

/** The same for the lines that meet in a point of a path. Before the point, `on` is negative. */
function besidePoint(place: Position, path: readonly Position[], index: number) {
  const before = index ? besideStretch(place, path[index], path[index - 1]) : null;
  const behind =
    index < path.length - 1 ? besideStretch(place, path[index], path[index + 1]) : null;
  if (before && !(behind && behind.away <= before.away))
    return { away: before.away, on: -before.on };
  return behind ?? { away: metresBetween(place, path[index]), on: 0 };
}

/** How far beyond a point of its path the traveller is who is next to it. */
export const metresBeyond = (place: Position, path: readonly Position[], index: number): number =>
  path[index] ? besidePoint(place, path, index).on : 0;

/** By so many metres a pass has to be nearer when it leads the other way than the traveller goes, */
const AGAINST_M = 30;
/** and when it lies far ahead or behind. */
const LEAP_M = 15;
const FAR_M = 300;

interface Measured {
  path: readonly Position[];
  /** Metres from the start to each point. */
  along: Float64Array;
}

/**
 * Where on its route a traveller is who was at `hint` before. A route may cross itself, or come back
 * on the other side of the street: then the direction of travel tells, and what was just before.
 */
export function findNearestPointOnRoute(
  place: Position,
  { path, along }: Measured,
  hint = 0,
  course: number | null = null,
): PointOnRoute {
  if (!path.length) return NOWHERE;
  const near = nearness(place, path);
  const last = path.length - 1;
  const farthest = (Math.sqrt(near[leastOf(near)]) + AGAINST_M + LEAP_M) ** 2;

  function against(i: number): number {
    if (course === null) return 0;
    // At a corner both streets count.
    const turns = [i - 1, i]
      .filter((from) => from >= 0 && from < last)
      .map((from) => turnBetween(course, calculateBearing(path[from], path[from + 1])));
    const least = Math.min(180, ...turns.map(Math.abs));
    return (AGAINST_M * (1 - Math.cos((least * Math.PI) / 180))) / 2;
  }
  function leap(i: number): number {
    const ahead = along[i] - along[hint];
    return LEAP_M * Math.min(1, Math.abs(ahead < 0 ? 2 * ahead : ahead) / FAR_M);
  }
  let index = -1;
  let least = Infinity;
  for (let i = 0; i <= last; i++) {
    const isPass = near[i] <= farthest && !(near[i - 1] < near[i]) && !(near[i + 1] <= near[i]);
    const doubt = isPass ? besidePoint(place, path, i).away + against(i) + leap(i) : Infinity;
    if (doubt >= least) continue;
    index = i;
    least = doubt;
  }
  return { index, distance: metresBetween(place, path[index]) };
}
