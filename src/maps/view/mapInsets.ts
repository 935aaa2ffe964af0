import { space, touch } from '@/core/ui/scale';
import { isRightToLeft } from '@/platform/language/direction';
import type { Insets } from '@/platform/map/map.types';
import type { Position } from '@/trips/facts/position';

import { boxToShow, fitted, type Size } from './mapPoints';
import { placeStops } from './placeStops';
import { NAME_AWAY, STOP_WIDTH } from './spreadMarkers';
import type { DrawnRoute } from './useRouteOnMap';

/** Of the screen, in points. */
interface Area {
  left: number;
  top: number;
  right: number;
  bottom: number;
}

const around = (x: number, y: number, wide: number, tall: number): Area => ({
  left: x - wide / 2,
  top: y - tall / 2,
  right: x + wide / 2,
  bottom: y + tall / 2,
});

const NAME = { wide: 170, tall: 20 };
/** The marker of a pin stands on its place. */
const PIN = { wide: 34, tall: 42 };
const AIR = 6;
/** What is said at the foot of a map takes so much of it. */
const FOOT = 44;

/** What has to be read and pressed on a map that shows a route in this way. */
function markersOn(
  { groups, toPoint }: DrawnRoute,
  points: Position[],
  { zoom, place }: ReturnType<typeof fitted>,
): Area[] {
  const { spots, stay, side } = placeStops(groups, toPoint, zoom);
  const middles = spots.slice(0, groups.length).map(({ at, offset }) => {
    const [x, y] = place(at);
    return [x + offset[0], y + offset[1]];
  });
  const markers = middles.map(([x, y]) => around(x, y, STOP_WIDTH, STOP_WIDTH));
  const pins = points.map((point) => {
    const [x, y] = place(toPoint(point));
    return around(x, y - PIN.tall / 2, PIN.wide, PIN.tall);
  });
  if (!side) return [...markers, ...pins];
  const [x, y] = middles[stay];
  const away = side === 'above' ? -NAME_AWAY : NAME_AWAY;
  return [...markers, ...pins, around(x, y + away, NAME.wide, NAME.tall)];
}

/** The edges that each of the map's own buttons stands at, and what of the map is theirs. */
function takenBy(
  { width, height }: Size,
  covered: Insets,
  buttons: number,
): [Area, ...(keyof Insets)[]][] {
  const button = space.m + touch + space.s;
  const column = covered.top + space.m + buttons * (touch + space.s);
  const foot = height - covered.bottom;
  const left = { left: 0, right: covered.left + button };
  const right = { left: width - covered.right - button, right: width };
  const sides = [
    ['left', left],
    ['right', right],
  ] as const;
  const [[start, atStart], [end, atEnd]] = isRightToLeft() ? [sides[1], sides[0]] : sides;
  return [
    [{ ...atEnd, top: 0, bottom: column }, end, 'top'],
    [{ ...atStart, top: foot - button, bottom: height }, start, 'bottom'],
    [{ left: 0, right: width, top: foot - FOOT, bottom: height }, 'bottom'],
  ];
}

const FAR = 10_000;

/** Where a marker would be cut off. */
const beyond = ({ width, height }: Size, { left, top, right, bottom }: Insets) =>
  [
    [{ left: -FAR, top: -FAR, right: left + AIR, bottom: FAR }, 'left'],
    [{ left: width - right - AIR, top: -FAR, right: FAR, bottom: FAR }, 'right'],
    [{ left: -FAR, top: -FAR, right: FAR, bottom: top + AIR }, 'top'],
    [{ left: -FAR, top: height - bottom - AIR, right: FAR, bottom: FAR }, 'bottom'],
  ] as [Area, keyof Insets][];

/** How far one area would have to move away from an edge to leave another. */
const overlap = (marker: Area, taken: Area): Insets => ({
  left: taken.right - marker.left,
  right: marker.right - taken.left,
  top: taken.bottom - marker.top,
  bottom: marker.bottom - taken.top,
});

/** More than this share of a map is never left free. */
const MOST = 0.5;
const STEPS = 30;
/** A map with room to spare moves by half of what is left free. */
const SPARE = 2;

/** As little room at the edges of a map as keeps its markers and names clear of its own buttons. */
export function insetsBesideButtons(
  drawn: DrawnRoute,
  points: Position[],
  covered: Insets,
  room: Size,
  /** Below each other in the upper corner. */
  buttons: number,
): Insets {
  const edge = STOP_WIDTH / 2 + AIR;
  let insets: Insets = {
    top: covered.top + edge,
    bottom: covered.bottom + edge,
    left: covered.left + edge,
    right: covered.right + edge,
  };
  const taken = [...takenBy(room, covered, buttons), ...beyond(room, covered)];
  const isTooMuch = (side: keyof Insets, next: Insets) =>
    next[side] - covered[side] >
    MOST * (side === 'left' || side === 'right' ? room.width : room.height);

  for (let step = 0; step < STEPS; step++) {
    const bounds = boxToShow(drawn.box, drawn.boxWithRoads, room, insets);
    const zoomWith = (next: Insets) => fitted(bounds, room, next).zoom;
    const moves = markersOn(drawn, points, fitted(bounds, room, insets)).flatMap((marker) =>
      taken.flatMap(([area, ...edges]) => {
        const over = overlap(marker, area);
        if (Math.min(...Object.values(over)) < 1) return [];
        const ways = edges
          .map((side) => ({ side, next: { ...insets, [side]: insets[side] + over[side] + SPARE } }))
          .filter(({ side, next }) => !isTooMuch(side, next))
          .map(({ next }) => ({ next, zoom: zoomWith(next) }));
        return ways.sort((a, b) => b.zoom - a.zoom).slice(0, 1);
      }),
    );
    if (!moves.length) break;
    // What costs most comes first: it often leaves room to spare for the rest.
    insets = moves.reduce((worst, move) => (move.zoom < worst.zoom ? move : worst)).next;
  }
  return insets;
}
