import { clampLatitude, shareFromNorth, tileColumn, tileRow } from '@/platform/map/mapTiles';
import type { Place } from '@/records/trip';
import { positionOf } from '@/trips/facts/position';

/** In degrees. No box crosses the date line. */
export interface Bounds {
  minLat: number;
  maxLat: number;
  minLng: number;
  maxLng: number;
}

export type MapPoint = Pick<Place, 'latitude' | 'longitude'>;

/** A part of the world with the zooms at which it is kept. */
export interface MapPackRegion {
  kind: 'overview' | 'day' | 'street';
  bounds: Bounds;
  minZoom: number;
  maxZoom: number;
  estimatedTiles: number;
}

export const STREET_ZOOM = 14;

const TILE_PIXELS = 512;
/** The smallest map that a day is shown on. */
const MIN_VIEWPORT = { width: 280, height: 180 };

export function estimateTileCount(bounds: Bounds, minZoom: number, maxZoom: number): number {
  const { minLat, maxLat, minLng, maxLng } = bounds;
  let count = 0;
  for (let zoom = minZoom; zoom <= maxZoom; zoom++) {
    const [west, east] = [minLng, maxLng].map((lng) => tileColumn(lng, zoom));
    const [north, south] = [maxLat, minLat].map((lat) => tileRow(lat, zoom));
    count += (east - west + 1) * (south - north + 1);
  }
  return count;
}

export const regionOf = (
  kind: MapPackRegion['kind'],
  bounds: Bounds,
  minZoom: number,
  maxZoom: number,
): MapPackRegion => ({
  kind,
  bounds,
  minZoom,
  maxZoom,
  estimatedTiles: estimateTileCount(bounds, minZoom, maxZoom),
});

/** The highest zoom at which the box fits a small map. */
export function fitZoom({ minLat, maxLat, minLng, maxLng }: Bounds): number {
  const wide = Math.max((maxLng - minLng) / 360, 1e-9);
  const tall = Math.max(shareFromNorth(minLat) - shareFromNorth(maxLat), 1e-9);
  const zoom = Math.min(
    Math.log2(MIN_VIEWPORT.width / (wide * TILE_PIXELS)),
    Math.log2(MIN_VIEWPORT.height / (tall * TILE_PIXELS)),
  );
  return Math.max(0, Math.min(STREET_ZOOM, Math.floor(zoom)));
}

/** The box round all points that have a position. */
export function boundsOf(points: readonly MapPoint[]): Bounds | null {
  const places = points.flatMap((point) => positionOf(point) ?? []);
  if (!places.length) return null;
  const lats = places.map(({ latitude }) => latitude);
  const lngs = places.map(({ longitude }) => longitude);
  return {
    minLat: Math.min(...lats),
    maxLat: Math.max(...lats),
    minLng: Math.min(...lngs),
    maxLng: Math.max(...lngs),
  };
}

/** Widens each side by a share of the span, and at least by `least` degrees. */
export function padBounds(bounds: Bounds, ratio: number, least: number): Bounds {
  const { minLat, maxLat, minLng, maxLng } = bounds;
  const tall = Math.max((maxLat - minLat) * ratio, least);
  const wide = Math.max((maxLng - minLng) * ratio, least);
  return {
    minLat: clampLatitude(minLat - tall),
    maxLat: clampLatitude(maxLat + tall),
    minLng: Math.max(-180, minLng - wide),
    maxLng: Math.min(180, maxLng + wide),
  };
}

export const boundsContain = (outer: Bounds, inner: Bounds): boolean =>
  outer.minLat <= inner.minLat &&
  outer.maxLat >= inner.maxLat &&
  outer.minLng <= inner.minLng &&
  outer.maxLng >= inner.maxLng;
