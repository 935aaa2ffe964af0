import { decodeNumbers } from './encodedPolyline';

/** A point in the units of the data: [latitude, longitude]. */
export type Spot = [lat: number, lng: number];

export interface Outline {
  points: Spot[];
  /** The least and the greatest latitude of each run of edges. */
  runs: [south: number, north: number][];
  minLat: number;
  maxLat: number;
  minLng: number;
  maxLng: number;
}

/** The points are read when they are first needed: most of the world never is. */
export function readOutline(text: string, box: number[]): Outline {
  const [minLat, tall, minLng, wide] = box;
  let points: Spot[] | null = null;
  let runs: Outline['runs'] | null = null;
  return {
    get points() {
      return (points ??= readPoints(text));
    },
    get runs() {
      return (runs ??= runsOf(this.points));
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

const RUN = 64;

function runsOf(points: Spot[]): Outline['runs'] {
  const latitudes = [...points, points[0]].map(([lat]) => lat);
  return Array.from({ length: Math.ceil(points.length / RUN) }, (_, i) => {
    const own = latitudes.slice(i * RUN, (i + 1) * RUN + 1);
    return [Math.min(...own), Math.max(...own)];
  });
}

interface Edge {
  /** The number of the point where it begins. It ends at the next; the last one closes. */
  edge: number;
  a: Spot;
  b: Spot;
}

/** Those that touch some latitudes. A continent has tens of thousands: a phone can't look at each. */
function edgesBetween({ points, runs }: Outline, south: number, north: number): Edge[] {
  const touches = (least: number, most: number) => least <= north && most >= south;
  return runs.flatMap((run, i) => {
    if (!touches(...run)) return [];
    return points
      .slice(i * RUN, (i + 1) * RUN)
      .map((a, at): Edge => {
        const edge = i * RUN + at;
        return { edge, a, b: points[(edge + 1) % points.length] };
      })
      .filter(({ a, b }) => touches(Math.min(a[0], b[0]), Math.max(a[0], b[0])));
  });
}

export function contains(outline: Outline, [lat, lng]: Spot): boolean {
  const beside = edgesBetween(outline, lat, lat).filter(
    ({ a: [aLat, aLng], b: [bLat, bLng] }) =>
      aLat > lat !== bLat > lat && lng < ((bLng - aLng) * (lat - aLat)) / (bLat - aLat) + aLng,
  );
  return beside.length % 2 === 1;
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
  outline: Outline,
  [lat, lng]: Spot,
  reach: number,
  perDegree: number,
): { edge: number; meters: number } {
  const [tall, wide] = unitSizes(lat, perDegree);
  const margin = reach / tall;
  let nearest = { edge: -1, meters: Infinity };
  for (const { edge, a, b } of edgesBetween(outline, lat - margin, lat + margin)) {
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
export function crossings(outline: Outline, a: Spot, b: Spot): { t: number; edge: number }[] {
  const [dLat, dLng] = [b[0] - a[0], b[1] - a[1]];
  return edgesBetween(outline, Math.min(a[0], b[0]), Math.max(a[0], b[0]))
    .flatMap(({ edge, a: [vLat, vLng], b: [wLat, wLng] }) => {
      const [eLat, eLng] = [wLat - vLat, wLng - vLng];
      const across = dLat * eLng - dLng * eLat;
      if (!across) return [];
      const t = ((vLat - a[0]) * eLng - (vLng - a[1]) * eLat) / across;
      const u = ((vLat - a[0]) * dLng - (vLng - a[1]) * dLat) / across;
      return t > 0 && t < 1 && u >= 0 && u < 1 ? [{ t, edge }] : [];
    })
    .sort((x, y) => x.t - y.t);
}
