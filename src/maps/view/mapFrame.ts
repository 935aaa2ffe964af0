import { type Box, even, type Insets, type Point } from '@/platform/map/map.types';
import type { Position } from '@/trips/facts/position';

import { insetsBesideButtons } from './mapInsets';
import { boxAround, boxToShow, fitted, type Size, worldHeight, zoomToFit } from './mapPoints';
import type { DrawnRoute } from './useRouteOnMap';

/** Those that every map has: for the whole window, and for the whole route. */
export const MAP_BUTTONS = 2;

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
  buttons = MAP_BUTTONS,
) {
  const drawn = points.length ? withPoints(route, points) : route;
  if (!room) return { insets: even(0), bounds: drawn.box, zoom: zoomToFit(drawn.box, 300, 220) };
  const insets = insetsBesideButtons(drawn, points, covered, room, buttons);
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
