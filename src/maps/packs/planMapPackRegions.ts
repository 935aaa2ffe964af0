import {
  type Bounds,
  boundsOf,
  estimateTileCount,
  fitZoom,
  type MapPackRegion,
  type MapPoint,
  padBounds,
  regionOf,
  STREET_ZOOM,
} from './regions';

/** Raised when plans of an older kind no longer serve. */
export const MAP_PACK_PLAN_VERSION = 2;
export const STREET_PADDING_DEG = 0.02;

const OVERVIEW_TILE_BUDGET = 6000;
const DAY_TILE_BUDGET = 2500;
/** Travellers zoom in on what a day's map shows first. */
const DAY_EXTRA_ZOOM = 2;

/** The highest zoom up to which the box stays within the budget; below `from` when none does. */
function zoomWithin(budget: number, bounds: Bounds, from: number, highest: number): number {
  let zoom = highest;
  while (zoom >= from && estimateTileCount(bounds, from, zoom) > budget) zoom--;
  return zoom;
}

const overlap = (a: Bounds, b: Bounds) =>
  a.minLat <= b.maxLat && b.minLat <= a.maxLat && a.minLng <= b.maxLng && b.minLng <= a.maxLng;

const union = (a: Bounds, b: Bounds): Bounds => ({
  minLat: Math.min(a.minLat, b.minLat),
  maxLat: Math.max(a.maxLat, b.maxLat),
  minLng: Math.min(a.minLng, b.minLng),
  maxLng: Math.max(a.maxLng, b.maxLng),
});

/** A box round each point; boxes that touch become one. */
export function streetBoxes(points: readonly MapPoint[]): Bounds[] {
  let boxes = points.flatMap((point) => {
    const spot = boundsOf([point]);
    return spot ? [padBounds(spot, 0, STREET_PADDING_DEG)] : [];
  });
  for (let before = Infinity; boxes.length < before;) {
    before = boxes.length;
    const merged: Bounds[] = [];
    for (const box of boxes) {
      const i = merged.findIndex((other) => overlap(other, box));
      if (i < 0) merged.push(box);
      else merged[i] = union(merged[i], box);
    }
    boxes = merged;
  }
  return boxes;
}

function dayRegions(days: readonly (readonly MapPoint[])[], from: number): MapPackRegion[] {
  const regions = new Map<string, MapPackRegion>();
  for (const points of days) {
    const spots = boundsOf(points);
    if (!spots) continue;
    const bounds = padBounds(spots, 0.5, 0.01);
    const wanted = Math.min(STREET_ZOOM, fitZoom(bounds) + DAY_EXTRA_ZOOM);
    const zoom = zoomWithin(DAY_TILE_BUDGET, bounds, from, wanted);
    const { minLat, maxLat, minLng, maxLng } = bounds;
    const key = [minLat, maxLat, minLng, maxLng, zoom].map((value) => value.toFixed(4)).join();
    if (zoom >= from && !regions.has(key)) regions.set(key, regionOf('day', bounds, from, zoom));
  }
  return [...regions.values()];
}

/**
 * What the map of a trip needs: the whole trip as far as the budget allows, then its days in more
 * detail and the streets round its stops. Empty when nothing has a position.
 */
export function planMapPackRegions({
  stops,
  days = [],
}: {
  stops: readonly MapPoint[];
  days?: readonly (readonly MapPoint[])[];
}): MapPackRegion[] {
  const spots = boundsOf([...stops, ...days.flat()]);
  if (!spots) return [];
  const whole = padBounds(spots, 0.1, 0.01);
  const top = Math.max(0, zoomWithin(OVERVIEW_TILE_BUDGET, whole, 0, STREET_ZOOM));
  const overview = regionOf('overview', whole, 0, top);
  if (top === STREET_ZOOM) return [overview];
  const streets = streetBoxes(stops).map((box) => regionOf('street', box, top + 1, STREET_ZOOM));
  return [overview, ...dayRegions(days, top + 1), ...streets];
}

export const totalTiles = (regions: readonly MapPackRegion[]): number =>
  regions.reduce((sum, { estimatedTiles }) => sum + estimatedTiles, 0);
