import type { CoveredSpot } from '@/platform/map/map.types';

import { pixelOf, type ToPoint } from './mapPoints';
import type { MarkerGroup } from './markerGroups';
import { NAME_AWAY, type Room, sideForName, spreadMarkers, STOP_WIDTH } from './spreadMarkers';

/** Spots along the name of the stay, as wide as markers. */
const NAME = [-48, -16, 16, 48];

/** Where the markers of stops are drawn at a zoom, and on which side the stay has its name. */
export function placeStops(groups: MarkerGroup[], toPoint: ToPoint, zoom: number) {
  const points = groups.map(({ coordinate }) => toPoint(coordinate));
  const offsets = spreadMarkers(points, zoom);
  const stay = groups.findIndex(({ isTonight }) => isTonight);
  const side = stay < 0 ? null : sideForName(points, offsets, zoom, stay);
  const spots: CoveredSpot[] = points.map((at, i) => ({ at, offset: offsets[i] }));
  if (side) {
    const { at, offset } = spots[stay];
    const down = offset[1] + (side === 'above' ? -NAME_AWAY : NAME_AWAY);
    spots.push(...NAME.map((right): CoveredSpot => ({ at, offset: [offset[0] + right, down] })));
  }
  return { points, offsets, stay, side, spots };
}

/** What the markers of stops take of the flat world, with the name of the stay or without it. */
export function roomOfStops(
  groups: MarkerGroup[],
  toPoint: ToPoint,
  zoom: number,
  { withName }: { withName: boolean },
): Room[] {
  const { spots } = placeStops(groups, toPoint, zoom);
  return spots
    .slice(0, withName ? undefined : groups.length)
    .map(({ at, offset: [right, down] }) => {
      const [x, y] = pixelOf(at, zoom);
      return { place: [x + right, y + down], width: STOP_WIDTH };
    });
}
