import { build } from '@/platform/app/build';
import { offlineMaps } from '@/platform/map/offlineMaps';

import type { TripMapPoints } from './downloadTripMap';
import { planMapPackRegions, totalTiles } from './planMapPackRegions';

/** The letters and signs of a style. */
const STYLE_BYTES = 2_500_000;
const TILE_BYTES = 15_000;
/** The map of the local backend has hardly anything on it. */
const LOCAL_TILE_BYTES = 1000;

/** About what the map of a trip takes. 0 on a phone that can't keep maps. */
export function guessMapBytes(points: TripMapPoints): number {
  const regions = planMapPackRegions(points);
  if (!offlineMaps || !regions.length) return 0;
  const tile = build.value('mapStyleUrl') ? TILE_BYTES : LOCAL_TILE_BYTES;
  return STYLE_BYTES + totalTiles(regions) * tile;
}
