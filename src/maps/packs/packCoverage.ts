import type { MapPackRecord } from './mapPackRecord';
import { MAP_PACK_PLAN_VERSION, STREET_PADDING_DEG } from './planMapPackRegions';
import {
  type Bounds,
  boundsContain,
  boundsOf,
  type MapPackRegion,
  type MapPoint,
  padBounds,
  regionOf,
  STREET_ZOOM,
} from './regions';

const COVER_MARGIN_DEG = 0.005;

export function storedRegions(record: MapPackRecord | null | undefined): MapPackRegion[] {
  if (record?.regions?.length) return record.regions;
  if (!record?.bounds) return [];
  const { bounds, minZoom = 0, maxZoom = STREET_ZOOM } = record;
  return [{ kind: 'overview', bounds, minZoom, maxZoom, estimatedTiles: 0 }];
}

/** Whether the map that is kept still serves a trip whose stops moved a little. */
export function storedPlanCovers(
  record: MapPackRecord | null | undefined,
  wanted: readonly MapPackRegion[],
): boolean {
  if (record?.status !== 'complete' || !record.regions?.length) return false;
  if ((record.planVersion ?? 1) < MAP_PACK_PLAN_VERSION) return false;
  const stored = record.regions;
  return wanted.every(({ bounds, minZoom, maxZoom }) =>
    stored.some(
      (region) =>
        region.minZoom <= minZoom &&
        region.maxZoom >= maxZoom &&
        boundsContain(padBounds(region.bounds, 0.1, 0), bounds),
    ),
  );
}

/** The streets that are missing round a new place, null when the phone has them. */
export function pointTopUpRegion(
  stored: readonly MapPackRegion[],
  point: MapPoint,
): MapPackRegion | null {
  const spot = boundsOf([point]);
  if (!stored.length || !spot) return null;
  const near = padBounds(spot, 0, COVER_MARGIN_DEG);
  const covering = stored.filter(({ bounds }) => boundsContain(bounds, near));
  const lowest = Math.min(...stored.map(({ minZoom }) => minZoom));
  const highest = Math.max(...stored.map(({ maxZoom }) => maxZoom));
  const missing = Array.from({ length: highest - lowest + 1 }, (_, i) => lowest + i).filter(
    (zoom) => !covering.some(({ minZoom, maxZoom }) => minZoom <= zoom && zoom <= maxZoom),
  );
  if (!missing.length) return null;
  const bounds = padBounds(spot, 0, STREET_PADDING_DEG);
  return regionOf('street', bounds, missing[0], missing[missing.length - 1]);
}

/** How far a map without a network may be zoomed in; null when the phone lacks a part of it. */
export function offlineMaxZoomFor(
  stored: readonly MapPackRegion[] | null | undefined,
  bounds: Bounds | null | undefined,
): number | null {
  const covering = bounds ? (stored ?? []).filter((r) => boundsContain(r.bounds, bounds)) : [];
  return covering.length ? Math.max(...covering.map(({ maxZoom }) => maxZoom)) : null;
}
