/*
 * Looks for good orders by local search, since trying all of them would take too long here. Two
 * sequences of the stops that aren't fixed serve as seeds, one built by cheapest insertion and one
 * as given. Each is changed by reversals and moves for as long as that lowers its cost. Before a
 * sequence is priced or returned, the fixed stops are put back at their own index.
 */
import { compareCosts, evaluateOrder } from './evaluateOrder';
import type { RouteModel } from './routeModel';

const MOST_PASSES = 50;
const NEVER = 1e9;

/** Starts from the fixed stops and puts in one stop after another where it costs the least. */
function cheapestInsertion({ stops, legs }: RouteModel): number[] {
  // Finite, because this cost is also subtracted below: Infinity minus Infinity is NaN, which wins
  // no comparison.
  const cost = (from: number, to: number) =>
    legs[from][to].isForbidden ? NEVER : legs[from][to].seconds;
  const places = stops.map((_, i) => i);
  const route = places.filter((i) => stops[i].isFixed);
  const left = places.filter((i) => !stops[i].isFixed);
  while (left.length) {
    let best = { stop: left[0], gap: 1, added: Infinity };
    for (const stop of left)
      for (let gap = 1; gap < route.length; gap++) {
        const [before, after] = [route[gap - 1], route[gap]];
        const added = cost(before, stop) + cost(stop, after) - cost(before, after);
        // With legs of 300 and 400 seconds in place of one of 500, the detour adds 200. On a tie
        // the earlier find stays.
        if (added < best.added) best = { stop, gap, added };
      }
    route.splice(best.gap, 0, best.stop);
    left.splice(left.indexOf(best.stop), 1);
  }
  return route.filter((i) => !stops[i].isFixed);
}

/** Every other way to go that turns a part of the sequence around. */
function* reversals(length: number) {
  for (let from = 0; from < length - 1; from++)
    for (let to = from + 2; to <= length; to++)
      yield (sequence: number[]) => [
        ...sequence.slice(0, from),
        ...sequence.slice(from, to).reverse(),
        ...sequence.slice(to),
      ];
}

/** And every one that moves up to three stops elsewhere. */
function* moves(length: number) {
  for (let size = 1; size <= 3; size++)
    for (let from = 0; from + size <= length; from++)
      for (let to = 0; to <= length - size; to++)
        if (to !== from)
          yield (sequence: number[]) => {
            const changed = [...sequence];
            // The inner splice runs first, so `to` counts in what is left: moving two from 0 to 1
            // turns [a, b, c, d] into [c, a, b, d].
            changed.splice(to, 0, ...changed.splice(from, size));
            return changed;
          };
}

/** For days with too many stops to try every order: two good ones, the better first. */
export function solveHeuristic(model: RouteModel): number[][] {
  const { stops } = model;
  const layOut = (sequence: number[]) => {
    const free = [...sequence];
    // With 0 and 3 fixed, [2, 1] becomes [0, 2, 1, 3].
    return stops.map((stop, i) => (stop.isFixed ? i : free.shift()!));
  };
  const costOf = (sequence: number[]) => evaluateOrder(model, layOut(sequence));

  function improve(seed: number[]) {
    let best = { sequence: seed, cost: costOf(seed) };
    for (let pass = 0; pass < MOST_PASSES; pass++) {
      const before = best;
      for (const changes of [reversals(seed.length), moves(seed.length)])
        for (const change of changes) {
          const sequence = change(best.sequence);
          const cost = costOf(sequence);
          // Only a lower cost replaces the object, so a pass without gain leaves `best` identical
          // and ends the loop.
          if (compareCosts(cost, best.cost) < 0) best = { sequence, cost };
        }
      if (best === before) break;
    }
    return best;
  }

  const asGiven = stops.flatMap((stop, i) => (stop.isFixed ? [] : i));
  const [first, second] = [cheapestInsertion(model), asGiven]
    .map(improve)
    .sort((a, b) => compareCosts(a.cost, b.cost))
    .map(({ sequence }) => layOut(sequence));
  return first.every((stop, i) => stop === second[i]) ? [first] : [first, second];
}
