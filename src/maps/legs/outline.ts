import { decodeNumbers } from './encodedPolyline';

/** A point in the units of the data: [latitude, longitude]. */
export type Spot = [lat: number, lng: number];

export interface Outline {
  points: Spot[];
  minLat: number;
  maxLat: number;
  minLng: number;
  maxLng: number;
}

/** The points are read when they are first needed: most of the world never is. */
export function readOutline(text: string, box: number[]): Outline {
  const [minLat, tall, minLng, wide] = box;
  let known: Spot[] | null = null;
  return {
    get points() {
      return (known ??= readPoints(text));
    },
    minLat,
    maxLat: minLat + tall,
    minLng,
    maxLng: minLng + wide,
  };
}

function readPoints(text: string): Spot[] {
  const numbers = decodeNumbers(text);
  const points: Spot[] = [];
  let [lat, lng] = [0, 0];
  for (let i = 0; i + 1 < numbers.length; i += 2) {
    lat += numbers[i];
    lng += numbers[i + 1];
    points.push([lat, lng]);
  }
  return points;
}

/** The edge begins at the point of the same number and ends at the next; the last one closes. */
const edgeEnd = (points: Spot[], edge: number): Spot => points[(edge + 1) % points.length];

// A continent has tens of thousands of edges. A phone needs several times as long where something is made
// for each of them, be it only to take a point apart.

export function contains({ points }: Outline, [lat, lng]: Spot): boolean {
  let inside = false;
  let a = points[points.length - 1];
  for (let i = 0; i < points.length; i++) {
    const b = points[i];
    if (a[0] > lat !== b[0] > lat && lng < ((b[1] - a[1]) * (lat - a[0])) / (b[0] - a[0]) + a[1])
      inside = !inside;
    a = b;
  }
  return inside;
}

/** Metres of one unit of latitude and of longitude. */
export const unitSizes = (lat: number, perDegree: number): Spot => [
  110_540 / perDegree,
  (111_320 * Math.cos((lat / perDegree / 180) * Math.PI)) / perDegree,
];

export function kmBetween(a: Spot, b: Spot, perDegree: number): number {
  const [tall, wide] = unitSizes((a[0] + b[0]) / 2, perDegree);
  return Math.hypot((b[1] - a[1]) * wide, (b[0] - a[0]) * tall) / 1000;
}

/** The edge nearest to a spot, -1 when all are farther than `reach` metres. */
export function nearestEdge(
  { points }: Outline,
  [lat, lng]: Spot,
  reach: number,
  perDegree: number,
): { edge: number; meters: number } {
  const [tall, wide] = unitSizes(lat, perDegree);
  const margin = reach / tall;
  let nearest = { edge: -1, meters: Infinity };
  for (let edge = 0; edge < points.length; edge++) {
    const a = points[edge];
    const b = edgeEnd(points, edge);
    if (Math.min(a[0], b[0]) > lat + margin || Math.max(a[0], b[0]) < lat - margin) continue;
    const [ax, ay] = [(a[1] - lng) * wide, (a[0] - lat) * tall];
    const [dx, dy] = [(b[1] - a[1]) * wide, (b[0] - a[0]) * tall];
    const length = dx * dx + dy * dy;
    const t = length ? Math.min(1, Math.max(0, -(ax * dx + ay * dy) / length)) : 0;
    const meters = Math.hypot(ax + t * dx, ay + t * dy);
    if (meters <= reach && meters < nearest.meters) nearest = { edge, meters };
  }
  return nearest;
}

/** Where the line from `a` to `b` meets the outline, as shares of the line, in order. */
export function crossings({ points }: Outline, a: Spot, b: Spot): { t: number; edge: number }[] {
  const [dLat, dLng] = [b[0] - a[0], b[1] - a[1]];
  const [south, north] = [Math.min(a[0], b[0]), Math.max(a[0], b[0])];
  const met: { t: number; edge: number }[] = [];
  for (let edge = 0; edge < points.length; edge++) {
    const v = points[edge];
    const w = edgeEnd(points, edge);
    if ((v[0] < south && w[0] < south) || (v[0] > north && w[0] > north)) continue;
    const eLat = w[0] - v[0];
    const eLng = w[1] - v[1];
    const across = dLat * eLng - dLng * eLat;
    if (!across) continue;
    const t = ((v[0] - a[0]) * eLng - (v[1] - a[1]) * eLat) / across;
    const u = ((v[0] - a[0]) * dLng - (v[1] - a[1]) * dLat) / across;
    if (t > 0 && t < 1 && u >= 0 && u < 1) met.push({ t, edge });
  }
  return met.sort((x, y) => x.t - y.t);
}
