import { isRightToLeft } from '@/platform/direction';
import type { Insets } from '@/platform/map.types';

import { boxToShow, type Size, worldHeight, zoomToFit } from './mapPoints';
import type { DrawnRoute } from './useRouteOnMap';

const NAME_OF_STAY = 50;

/**
 * Room for markers at the edges, for the name beside that of the night's stay, and for the buttons
 * on the side where lines of text end.
 */
function insetsBeside(
  covered: Insets,
  { groups, box: [west, south, east, north], toPoint }: DrawnRoute,
): Insets {
  const [start, end] = [44, 78];
  const isRtl = isRightToLeft();
  const stay = groups.find(({ isTonight }) => isTonight);
  const [x, y] = stay ? toPoint(stay.coordinate) : [(west + east) / 2, south];
  const share = (x - west) / (east - west);
  const isHighest = (y - south) / (north - south) > 0.85;
  return {
    top: covered.top + (isHighest ? 56 : 36),
    bottom: 64 + covered.bottom,
    left: covered.left + (isRtl ? end : start) + (share < 0.15 ? NAME_OF_STAY : 0),
    right: covered.right + (isRtl ? start : end) + (share > 0.85 ? NAME_OF_STAY : 0),
  };
}

/** The part of the world that a map of a route shows, and how it lies in the map's room. */
export function mapFrame(drawn: DrawnRoute, covered: Insets, room: Size | null) {
  const insets = insetsBeside(covered, drawn);
  if (!room) return { insets, bounds: drawn.box };
  const bounds = boxToShow(drawn.box, drawn.boxWithRoads, room, insets);
  const wide = Math.max(1, room.width - insets.left - insets.right);
  const tallest = worldHeight(zoomToFit(bounds, wide, Infinity));
  return {
    insets,
    bounds,
    /** A trip round half the world leaves a tall screen free above and below the map. */
    maxHeight: tallest < room.height ? tallest : undefined,
  };
}
