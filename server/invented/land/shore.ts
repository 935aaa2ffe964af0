import { freshWater } from './freshWater';
import { outlinesOf } from './outlines';
import { planeAround, type Spot } from './plane';
import { CELLS, seaGrid } from './seaGrid';
import type { Town } from './towns';

/**
 * Where a town's ground ends. The coast of the world map is a kilometre off in places, so land is
 * added around every place that would stand in the sea, joined to the coast where it is near.
 */
export interface Shore {
  /** Metres from the nearest water; below zero in the water. Exact near water only. */
  inland: (spot: Spot) => number;
  /** The ground above the sea, as rings of spots. */
  ground: Spot[][];
}

const MOST_SHORES = 80;
const shores = new Map<string, Shore>();

export function shoreOf(town: Town): Shore {
  const known = shores.get(town.key);
  if (known) return known;
  const plane = planeAround(town.middle);
  const reach = town.radius + 1500;
  const sea = seaGrid(town, plane, reach);
  const fromSea = sea ? (spot: Spot) => sea.read(spot) : () => Infinity;
  const fromFresh = freshWater(plane, reach);
  const shore: Shore = {
    ground: sea ? outlinesOf(sea.values, CELLS + 1, reach) : [],
    inland: (spot) => Math.min(fromSea(spot), fromFresh(spot)),
  };
  if (shores.size >= MOST_SHORES) shores.delete(shores.keys().next().value!);
  shores.set(town.key, shore);
  return shore;
}
