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

export function contains({ points }: Outline, [lat, lng]: Spot): boolean {
  let inside = false;
  points.forEach(([aLat, aLng], i) => {
    const [bLat, bLng] = edgeEnd(points, i);
    if (aLat > lat !== bLat > lat && lng < ((bLng - aLng) * (lat - aLat)) / (bLat - aLat) + aLng)
      inside = !inside;
  });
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
  points.forEach(([aLat, aLng], edge) => {
    const [bLat, bLng] = edgeEnd(points, edge);
    if (Math.min(aLat, bLat) > lat + margin || Math.max(aLat, bLat) < lat - margin) return;
    const [ax, ay] = [(aLng - lng) * wide, (aLat - lat) * tall];
    const [dx, dy] = [(bLng - aLng) * wide, (bLat - aLat) * tall];
    const length = dx * dx + dy * dy;
    const t = length ? Math.min(1, Math.max(0, -(ax * dx + ay * dy) / length)) : 0;
    const meters = Math.hypot(ax + t * dx, ay + t * dy);
    if (meters <= reach && meters < nearest.meters) nearest = { edge, meters };
  });
  return nearest;
}

/** Where the line from `a` to `b` meets the outline, as shares of the line, in order. */
export function crossings({ points }: Outline, a: Spot, b: Spot): { t: number; edge: number }[] {
  const [dLat, dLng] = [b[0] - a[0], b[1] - a[1]];
  return points
    .flatMap(([vLat, vLng], edge) => {
      const [wLat, wLng] = edgeEnd(points, edge);
      const [eLat, eLng] = [wLat - vLat, wLng - vLng];
      const across = dLat * eLng - dLng * eLat;
      if (!across) return [];
      const t = ((vLat - a[0]) * eLng - (vLng - a[1]) * eLat) / across;
      const u = ((vLat - a[0]) * dLng - (vLng - a[1]) * dLat) / across;
      return t > 0 && t < 1 && u >= 0 && u < 1 ? [{ t, edge }] : [];
    })
    .sort((x, y) => x.t - y.t);
}
