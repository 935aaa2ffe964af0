import { metresBetween, type Position, positionBetween } from '@/trips/facts/position';

/** The longest stretch between two points of a path that is followed. */
export const STRAIGHT_LEG_STEP_M = 25;
const MOST_STRETCHES = 199;

/** Points from one end to the other, both among them. */
const between = (from: Position, to: Position, stretches: number): Position[] =>
  Array.from({ length: stretches + 1 }, (_, i) => positionBetween(from, to, i / stretches));

const stretchesOf = (metres: number) => Math.max(1, Math.ceil(metres / STRAIGHT_LEG_STEP_M));

/** A straight leg, with a point every few metres unless it is very long. */
export const straightLegPoints = (from: Position, to: Position): Position[] =>
  between(from, to, Math.min(MOST_STRETCHES, stretchesOf(metresBetween(from, to))));

/**
 * The same line with a point at least every few metres. A straight road has points only at its ends,
 * and where somebody is on a route goes by its nearest point. `placeOf` tells where a point went.
 */
export function densePath(path: readonly Position[]) {
  const dense: Position[] = [];
  const places: number[] = [];
  path.forEach((point, i) => {
    const last = path[i - 1];
    if (last)
      dense.push(...between(last, point, stretchesOf(metresBetween(last, point))).slice(1, -1));
    places.push(dense.length);
    dense.push(point);
  });
  return { path: dense, placeOf: (index: number): number => places[index] ?? dense.length - 1 };
}

/** How far along the path each of its points lies. */
export function metresAlong(path: readonly Position[]): Float64Array {
  const along = new Float64Array(path.length);
  for (let i = 1; i < path.length; i++)
    along[i] = along[i - 1] + metresBetween(path[i - 1], path[i]);
  return along;
}

export const lengthOf = (path: readonly Position[]): number => metresAlong(path).at(-1) ?? 0;
