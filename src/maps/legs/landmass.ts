import { createStateStore } from '@/core/tools/createStateStore';

import { decodeNumbers } from './encodedPolyline';
import { crossesGulf, SNAP_METERS } from './gulf';
import { contains, nearestEdge, type Outline, readOutline, type Spot, unitSizes } from './outline';

/** The outlines of the world's land, as `tools/landmasses.mjs` writes them. */
interface LandmassData {
  v: number;
  /** Units a degree. */
  q: number;
  /** An outline each: differences of latitude and longitude. */
  g: string[];
  /** The box of each: least latitude, its span, least longitude, its span. */
  b: string;
  /** The land of each outline. Bridges and tunnels make one land of several outlines. */
  l: string;
  /** Lands without roads between their towns. */
  r: number[];
  /** Bridges and tunnels: latitude and longitude of both ends. */
  x?: number[];
}

export interface Land {
  polygon: number;
  landmass: number;
  roadless: boolean;
}

export type WaterCrossing = 'water' | 'roadless' | 'land';

interface World {
  perDegree: number;
  outlines: Outline[];
  ids: number[];
  roadless: Set<number>;
  links: [Spot, Spot][];
}

type Coordinate = number | string | null | undefined;
interface Placed {
  latitude?: Coordinate;
  longitude?: Coordinate;
}

const MOST_ANSWERS = 5000;

let world: World | null = null;
const version = createStateStore(0, { name: 'Landmass' });
const lands = new Map<string, Land | null>();
const pairs = new Map<string, WaterCrossing>();

function remembered<T>(answers: Map<string, T>, key: string, find: () => T): T {
  if (answers.has(key)) return answers.get(key) as T;
  const found = find();
  if (answers.size >= MOST_ANSWERS) answers.clear();
  answers.set(key, found);
  return found;
}

export function setLandmassData({ v, q, g, b, l, r, x = [] }: LandmassData): void {
  let id = 0;
  const boxes = decodeNumbers(b);
  world = {
    perDegree: q,
    outlines: g.map((text, i) => readOutline(text, boxes.slice(i * 4, i * 4 + 4))),
    ids: decodeNumbers(l).map((difference) => (id += difference)),
    roadless: new Set(r),
    links: Array.from({ length: Math.floor(x.length / 4) }, (_, i) => [
      [x[i * 4], x[i * 4 + 1]],
      [x[i * 4 + 2], x[i * 4 + 3]],
    ]),
  };
  lands.clear();
  pairs.clear();
  version.replaceState(v);
}

/** 0 until the data is there. What was worked out for another version must be worked out again. */
export const getLandmassVersion = version.getState;
export const subscribeLandmassData = version.subscribeVoid;

function spotOf(latitude: Coordinate, longitude: Coordinate): Spot | null {
  const [lat, lng] = [latitude, longitude].map((value) =>
    value === null || value === undefined || value === '' ? NaN : Number(value),
  );
  if (!world || !Number.isFinite(lat) || !Number.isFinite(lng)) return null;
  return [Math.round(lat * world.perDegree), Math.round(lng * world.perDegree)];
}

function findLand({ outlines, ids, roadless, perDegree }: World, spot: Spot): Land | null {
  const [lat, lng] = spot;
  const [tall, wide] = unitSizes(lat, perDegree);
  const near = outlines.flatMap((outline, i) => {
    const tallMargin = SNAP_METERS / tall;
    const wideMargin = SNAP_METERS / Math.max(wide, tall * 0.05);
    const isNear =
      lat >= outline.minLat - tallMargin &&
      lat <= outline.maxLat + tallMargin &&
      lng >= outline.minLng - wideMargin &&
      lng <= outline.maxLng + wideMargin;
    return isNear ? [{ i, outline }] : [];
  });
  const areaOf = ({ outline: o }: { outline: Outline }) =>
    (o.maxLat - o.minLat) * (o.maxLng - o.minLng);
  // Of two lands that hold the spot, the smaller lies in the other's waters.
  let found = near
    .sort((a, b) => areaOf(a) - areaOf(b) || a.i - b.i)
    .find(({ outline }) => contains(outline, spot));
  if (!found) {
    let best = SNAP_METERS;
    for (const land of near) {
      const { edge, meters } = nearestEdge(land.outline, spot, best, perDegree);
      if (edge >= 0 && (!found || meters < best)) [found, best] = [land, meters];
    }
  }
  if (!found) return null;
  const landmass = ids[found.i];
  return { polygon: found.i, landmass, roadless: roadless.has(landmass) };
}

/** The land under a point, or that whose shore is near. Null at sea and without data. */
export function landmassAt(latitude: Coordinate, longitude: Coordinate): Land | null {
  const spot = spotOf(latitude, longitude);
  if (!world || !spot) return null;
  const current = world;
  return remembered(lands, spot.join(), () => findLand(current, spot));
}

/** What lies between two points. Null without data, or when a point has no position. */
export function waterCrossing(a: Placed, b: Placed): WaterCrossing | null {
  const ends = [a, b].map(({ latitude, longitude }) => spotOf(latitude, longitude));
  const [from, to] = ends;
  const isUnfilled = ({ latitude, longitude }: Placed) => !Number(latitude) && !Number(longitude);
  if (!world || !from || !to || isUnfilled(a) || isUnfilled(b)) return null;
  const [start, end] = [a, b].map(({ latitude, longitude }) => landmassAt(latitude, longitude));
  if (!start || !end || start.landmass !== end.landmass) return 'water';
  if (start.roadless) return 'roadless';
  if (start.polygon !== end.polygon) return 'land';
  const { outlines, perDegree, links } = world;
  const key = [from, to].sort((x, y) => x[0] - y[0] || x[1] - y[1]).join();
  return remembered(pairs, key, () =>
    crossesGulf(outlines[start.polygon], from, to, perDegree, links) ? 'water' : 'land',
  );
}
