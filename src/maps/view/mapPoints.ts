import type { Box, Point } from '@/platform/map.types';
import type { Position } from '@/trips/store/position';

/** Nobody wants to see a single stop from nearer than its quarter. */
const SMALLEST_SPAN = 0.005;

/**
 * Points for a map whose first stop lies at `start`. Those beyond the date line follow on, so that
 * Auckland to Honolulu crosses the Pacific and not the rest of the world.
 */
export const pointFrom =
  (start: Position) =>
  ({ latitude, longitude }: Position): Point => [
    longitude + 360 * Math.round((start.longitude - longitude) / 360),
    latitude,
  ];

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

/** The zoom at which a box fills the room that is there. */
export function zoomToFit([west, south, east, north]: Box, width: number, height: number): number {
  const [left, bottom] = pixelOf([west, south], 0);
  const [right, top] = pixelOf([east, north], 0);
  return Math.log2(Math.min(width / (right - left), height / (bottom - top)));
}
