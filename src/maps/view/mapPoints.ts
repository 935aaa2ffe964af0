import type { Box, Insets, Point } from '@/platform/map/map.types';
import type { Position } from '@/trips/facts/position';

/** Nobody wants to see a single stop from nearer than its quarter. */
const SMALLEST_SPAN = 0.005;

export type ToPoint = (position: Position) => Point;

/**
 * Points for a map of these stops. Its edges lie where the stops leave the widest gap round the
 * world, so that Auckland to Honolulu crosses the Pacific, and New York to Tokyo by way of Cairo
 * doesn't.
 */
export function pointsAround(stops: Position[]): ToPoint {
  const eastwards = stops.map(({ longitude }) => longitude).sort((a, b) => a - b);
  let [west, widest] = [eastwards[0], eastwards[0] + 360 - eastwards[eastwards.length - 1]];
  eastwards.slice(1).forEach((longitude, i) => {
    const gap = longitude - eastwards[i];
    if (gap > widest) [west, widest] = [longitude, gap];
  });
  const middle = west + (360 - widest) / 2;
  return ({ latitude, longitude }) => [nearest(longitude, middle), latitude];
}

/** The place of a point, on whatever side of the date line the map counts it. */
export const positionAt = ([longitude, latitude]: Point): Position => ({
  latitude,
  longitude: nearest(longitude, 0),
});

/** The same meridian, counted so that it lies on the near side of another. */
const nearest = (longitude: number, other: number): number =>
  longitude + 360 * Math.round((other - longitude) / 360);

/** A way that leaves the map over an edge goes on behind it, and so comes in at the other. */
export function lineAlong(path: Position[], toPoint: ToPoint): Point[] {
  const line: Point[] = [];
  for (const position of path) {
    const [longitude, latitude] = toPoint(position);
    line.push([nearest(longitude, line.at(-1)?.[0] ?? longitude), latitude]);
  }
  return line;
}

function widened(least: number, most: number): [number, number] {
  const missing = Math.max(0, SMALLEST_SPAN - (most - least)) / 2;
  return [least - missing, most + missing];
}

export function boxAround(points: Point[]): Box {
  const [west, east] = widened(...extent(points.map(([lng]) => lng)));
  const [south, north] = widened(...extent(points.map(([, lat]) => lat)));
  return [west, south, east, north];
}

/** A road has more points than a call takes arguments. */
const extent = (values: number[]): [number, number] =>
  values.reduce(
    ([least, most], value) => [Math.min(least, value), Math.max(most, value)],
    [Infinity, -Infinity],
  );

const TILE = 512;

/** Where a point lies on the flat world, in points of the screen. */
export function pixelOf([lng, lat]: Point, zoom: number): [x: number, y: number] {
  const world = TILE * 2 ** zoom;
  const angle = (Math.max(-85, Math.min(85, lat)) * Math.PI) / 180;
  const north = Math.log(Math.tan(angle) + 1 / Math.cos(angle));
  return [(lng / 360 + 0.5) * world, (0.5 - north / (2 * Math.PI)) * world];
}

function pointOf([x, y]: [x: number, y: number], zoom: number): Point {
  const world = TILE * 2 ** zoom;
  const north = (0.5 - y / world) * 2 * Math.PI;
  return [(x / world - 0.5) * 360, (Math.atan(Math.sinh(north)) * 180) / Math.PI];
}

/** A point of the straight line that a map draws from one to another. */
export function pointBetween(from: Point, to: Point, share: number): Point {
  const [[x, y], [toX, toY]] = [pixelOf(from, 0), pixelOf(to, 0)];
  return pointOf([x + (toX - x) * share, y + (toY - y) * share], 0);
}

/** What lies so many points of the screen below another point. */
export function pointBelow(point: Point, down: number, zoom: number): Point {
  const [x, y] = pixelOf(point, zoom);
  return pointOf([x, y + down], zoom);
}

/** How tall the whole world is at a zoom. A map that is taller cannot be zoomed out so far. */
export const worldHeight = (zoom: number): number => TILE * 2 ** zoom;

/** The zoom at which a box fills the room that is there. */
export function zoomToFit([west, south, east, north]: Box, width: number, height: number): number {
  const [left, bottom] = pixelOf([west, south], 0);
  const [right, top] = pixelOf([east, north], 0);
  return Math.log2(Math.min(width / (right - left), height / (bottom - top)));
}

export interface Size {
  width: number;
  height: number;
}

/** A screen whose free part a box fills: its zoom, where points lie on it, and which lies where. */
export function fitted(box: Box, { width, height }: Size, insets: Insets) {
  const wide = Math.max(1, width - insets.left - insets.right);
  const tall = Math.max(1, height - insets.top - insets.bottom);
  const zoom = zoomToFit(box, wide, tall);
  const [west, south, east, north] = box;
  const [left, bottom] = pixelOf([west, south], zoom);
  const [right, top] = pixelOf([east, north], zoom);
  const moved = [
    insets.left + wide / 2 - (left + right) / 2,
    insets.top + tall / 2 - (top + bottom) / 2,
  ];
  const place = (point: Point): [x: number, y: number] => {
    const [x, y] = pixelOf(point, zoom);
    return [x + moved[0], y + moved[1]];
  };
  const pointAt = (x: number, y: number) => pointOf([x - moved[0], y - moved[1]], zoom);
  return { zoom, place, pointAt };
}

const AIR = 6;

/**
 * What a map of a route shows: its stops, and more only where a road would lead out of the picture.
 * So the map rarely has to move when the roads arrive.
 */
export function boxToShow(stops: Box, withRoads: Box, size: Size, insets: Insets): Box {
  const { place } = fitted(stops, size, insets);
  const [west, south, east, north] = withRoads;
  const [left, top] = place([west, north]);
  const [right, bottom] = place([east, south]);
  const isSeen =
    left >= AIR && top >= AIR && right <= size.width - AIR && bottom <= size.height - AIR;
  return isSeen ? stops : withRoads;
}
