import { haversine } from '@/trips/facts/haversine';
import type { Position } from '@/trips/facts/position';

import { cellKey, cellOf } from './loadRoadGraph';
import { WALK_SPEED_MS } from './roadWays';
import type { RoadAdjacency, RoadGraph } from './street.types';

/** How far a point may lie from the streets. */
export const MAX_SNAP_M = 150;

const MOST_CANDIDATES = 6;
/** The way to the street is slow: what lies between isn't known. */
const SNAP_SPEED_MS = WALK_SPEED_MS / 2;

export interface SnapCandidate {
  node: number;
  /** Seconds. */
  penalty: number;
}

/** The nodes near a point from which people can travel on, nearest first. */
export function snapCandidates(
  { lat, lng, grid }: RoadGraph,
  { latitude, longitude }: Position,
  { offsets }: RoadAdjacency,
): SnapCandidate[] {
  const near: { node: number; meters: number }[] = [];
  const column = cellOf(longitude);
  const row = cellOf(latitude);
  for (const east of [-1, 0, 1])
    for (const north of [-1, 0, 1])
      for (const node of grid.get(cellKey(column + east, row + north)) ?? []) {
        if (offsets[node] === offsets[node + 1]) continue;
        const meters = haversine(latitude, longitude, lat[node], lng[node]);
        if (meters <= MAX_SNAP_M) near.push({ node, meters });
      }
  return near
    .sort((a, b) => a.meters - b.meters)
    .slice(0, MOST_CANDIDATES)
    .map(({ node, meters }) => ({ node, penalty: meters / SNAP_SPEED_MS }));
}
