import type { GeoPoint, RouteSegment } from './route.types';

export const ANIMATION_PATH_TARGET_POINTS = 3000;
export const MIN_SEGMENT_POINTS = 10;

/** Natural lines need fewer splits within splits; a zigzag would lose one point at a time without end. */
const DEEPEST_SPLIT = 64;

/** The point farthest off the line through two others, -1 when none is more than `tolerance` degrees off it. */
function farthestOff(path: GeoPoint[], first: number, last: number, tolerance: number): number {
  const from = path[first];
  const tall = path[last].latitude - from.latitude;
  const wide = path[last].longitude - from.longitude;
  const length = Math.hypot(tall, wide);
  let most = tolerance * (length || 1);
  let farthest = -1;
  for (let i = first + 1; i < last; i++) {
    const up = path[i].latitude - from.latitude;
    const along = path[i].longitude - from.longitude;
    const off = length ? Math.abs(wide * up - tall * along) : Math.hypot(up, along);
    if (off > most) {
      most = off;
      farthest = i;
    }
  }
  return farthest;
}

/** Drops the points that lie within `tolerance` degrees of the line between those that stay. */
function dropFlatPoints(path: GeoPoint[], tolerance: number): GeoPoint[] {
  const kept = new Set([0, path.length - 1]);
  const stretches: [first: number, last: number, depth: number][] = [[0, path.length - 1, 0]];
  for (let stretch = stretches.pop(); stretch; stretch = stretches.pop()) {
    const [first, last, depth] = stretch;
    const farthest = farthestOff(path, first, last, tolerance);
    if (farthest < 0) continue;
    const split = depth < DEEPEST_SPLIT ? farthest : (first + last) >> 1;
    kept.add(split);
    stretches.push([first, split, depth + 1], [split, last, depth + 1]);
  }
  return path.filter((_, i) => kept.has(i));
}

const everyNth = (path: GeoPoint[], step: number): GeoPoint[] =>
  path.filter((_, i) => i % step === 0 || i === path.length - 1);

/** Thins a path towards `target` points; a winding one may keep more. */
export function simplifyPathForAnimation(
  path: GeoPoint[],
  target = ANIMATION_PATH_TARGET_POINTS,
): GeoPoint[] {
  if (path.length <= target) return path;
  const ratio = path.length / target;
  if (ratio <= 2) return dropFlatPoints(path, 0.0001);
  if (ratio <= 5) return dropFlatPoints(path, 0.0002);
  if (ratio <= 10) return dropFlatPoints(everyNth(path, Math.floor(ratio / 2)), 0.0002);
  const sample = everyNth(path, Math.floor(ratio / 3));
  return sample.length > target ? dropFlatPoints(sample, 0.0003) : sample;
}

/** Thins the lines of a route. Each segment may keep its share of all points. */
export function simplifySegmentsForAnimation(
  segments: RouteSegment[],
  target = ANIMATION_PATH_TARGET_POINTS,
): RouteSegment[] {
  const total = segments.reduce((sum, { coordinates }) => sum + coordinates.length, 0);
  return segments.map((segment) => {
    const { coordinates, isFallback } = segment;
    if (isFallback || !coordinates.length) return segment;
    const share = Math.round((target * coordinates.length) / total);
    return {
      ...segment,
      coordinates: simplifyPathForAnimation(coordinates, Math.max(MIN_SEGMENT_POINTS, share)),
    };
  });
}
