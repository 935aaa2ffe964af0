import { boxOf, ringHolds, type Box, type Line } from './geometry';
import { gap, nearestOnStretch, type Plane, type Spot } from './plane';
import { allLakes, allRivers } from './water';

interface Bank {
  a: Spot;
  b: Spot;
  /** Half the width of the river; 0 for the shore of a lake. */
  half: number;
}

/** Farther from a bank than this, a point simply counts as this far. */
const FAR = 300;
const CELL = 250;

const cellOf = (column: number, row: number) => column * 100_003 + row;

/** Measures how far a point is from rivers and lakes; below zero in the water. */
export function freshWater(plane: Plane, reach: number): (spot: Spot) => number {
  const cells = new Map<number, Bank[]>();
  const lakes: { ring: Line; box: Box }[] = [];

  const add = (path: Spot[], half: number) => {
    for (let i = 0; i + 1 < path.length; i++) {
      const [a, b] = [path[i], path[i + 1]];
      if (Math.max(Math.abs(a.x), Math.abs(a.y)) > reach + FAR) continue;
      const near = half + FAR;
      const [left, right] = [Math.min(a.x, b.x) - near, Math.max(a.x, b.x) + near];
      const [low, high] = [Math.min(a.y, b.y) - near, Math.max(a.y, b.y) + near];
      for (let column = Math.floor(left / CELL); column <= right / CELL; column++) {
        for (let row = Math.floor(low / CELL); row <= high / CELL; row++) {
          const cell = cells.get(cellOf(column, row));
          if (cell) cell.push({ a, b, half });
          else cells.set(cellOf(column, row), [{ a, b, half }]);
        }
      }
    }
  };
  for (const { path, width } of allRivers()) add(path.map(plane.toSpot), width / 2);
  for (const { shore } of allLakes()) {
    const spots = shore.map(plane.toSpot);
    add(spots, 0);
    const ring = spots.flatMap(({ x, y }) => [x, y]);
    lakes.push({ ring, box: boxOf(ring) });
  }

  return (spot) => {
    let nearest = FAR;
    const banks = cells.get(cellOf(Math.floor(spot.x / CELL), Math.floor(spot.y / CELL))) ?? [];
    for (const { a, b, half } of banks) {
      nearest = Math.min(nearest, gap(spot, nearestOnStretch(spot, a, b)) - half);
    }
    const isInLake = lakes.some(({ ring, box }) => {
      if (spot.x < box.minX || spot.x > box.maxX || spot.y < box.minY || spot.y > box.maxY)
        return false;
      return ringHolds(ring, spot.x, spot.y);
    });
    return isInLake ? -Math.abs(nearest) : nearest;
  };
}
