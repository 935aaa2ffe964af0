import { isRightToLeft } from '@/platform/language/direction';
import type { Box, Insets, Point } from '@/platform/map/map.types';
import type { Position } from '@/trips/facts/position';

import { boxAround, boxToShow, fitted, type Size, worldHeight, zoomToFit } from './mapPoints';
import type { DrawnRoute } from './useRouteOnMap';

/** What an edge keeps free for half a marker, or half the name of the stay. */
const PLAIN_EDGE = { marker: 44, name: 88 };
const EDGE_WITH_BUTTONS = { marker: 78, name: 144 };

/**
 * Room for markers at the edges, for the name beside that of the night's stay, and for the buttons
 * on the side where lines of text end.
 */
function insetsBeside(
  covered: Insets,
  { groups, box: [west, south, east, north], toPoint }: DrawnRoute,
): Insets {
  const edges = [PLAIN_EDGE, EDGE_WITH_BUTTONS];
  const [left, right] = isRightToLeft() ? edges.reverse() : edges;
  const stay = groups.find(({ isTonight }) => isTonight);
  const [x, y] = stay ? toPoint(stay.coordinate) : [(west + east) / 2, south];
  const share = (x - west) / (east - west);
  const isHighest = (y - south) / (north - south) > 0.85;
  return {
    top: covered.top + (isHighest ? 56 : 36),
    bottom: 64 + covered.bottom,
    left: covered.left + (share < 0.15 ? left.name : left.marker),
    right: covered.right + (share > 0.85 ? right.name : right.marker),
  };
}

const corners = ([west, south, east, north]: Box): Point[] => [
  [west, south],
  [east, north],
];

/** A route on a map that shows some points beside it. */
function withPoints(drawn: DrawnRoute, points: Position[]): DrawnRoute {
  const widened = (box: Box) => boxAround([...corners(box), ...points.map(drawn.toPoint)]);
  return { ...drawn, box: widened(drawn.box), boxWithRoads: widened(drawn.boxWithRoads) };
}

/** The part of the world that a map of a route shows, and how it lies in the map's room. */
export function mapFrame(
  route: DrawnRoute,
  points: Position[],
  covered: Insets,
  room: Size | null,
) {
  const drawn = points.length ? withPoints(route, points) : route;
  const insets = insetsBeside(covered, drawn);
  if (!room) return { insets, bounds: drawn.box, zoom: zoomToFit(drawn.box, 300, 220) };
  const bounds = boxToShow(drawn.box, drawn.boxWithRoads, room, insets);
  const wide = Math.max(1, room.width - insets.left - insets.right);
  const tallest = worldHeight(zoomToFit(bounds, wide, Infinity));
  return {
    insets,
    bounds,
    zoom: fitted(bounds, room, insets).zoom,
    /** A trip round half the world leaves a tall screen free above and below the map. */
    maxHeight: tallest < room.height ? tallest : undefined,
  };
}
