import type { Street } from './streetNet.types';

/** Corners that can be reached from the first one, over streets that `next` leads along. */
function reachedFrom(start: number, next: Map<number, number[]>): Set<number> {
  const reached = new Set([start]);
  const waiting = [start];
  while (waiting.length > 0) {
    for (const corner of next.get(waiting.pop()!) ?? []) {
      if (reached.has(corner)) continue;
      reached.add(corner);
      waiting.push(corner);
    }
  }
  return reached;
}

function waysOf(streets: Street[], sense: 'with' | 'against' | 'both'): Map<number, number[]> {
  const ways = new Map<number, number[]>();
  const add = (from: number, to: number) => {
    const known = ways.get(from);
    if (known) known.push(to);
    else ways.set(from, [to]);
  };
  for (const { path, oneWay } of streets) {
    for (let i = 0; i + 1 < path.length; i++) {
      if (sense !== 'against' || !oneWay) add(path[i], path[i + 1]);
      if (sense !== 'with' || !oneWay) add(path[i + 1], path[i]);
    }
  }
  return ways;
}

/**
 * Makes sure that a car can get in and out everywhere: streets that only footpaths lead to become
 * footpaths, and a one-way street that traps cars is opened both ways.
 */
export function letCarsThrough(streets: Street[]): void {
  const forCars = streets.filter((street) => street.rank !== 'path');
  const avenue = forCars.find((street) => street.rank === 'primary') ?? forCars[0];
  if (!avenue) return;
  const [start] = avenue.path;
  const joined = reachedFrom(start, waysOf(forCars, 'both'));
  const open = forCars.filter((street) => {
    if (joined.has(street.path[0])) return true;
    street.rank = 'path';
    street.oneWay = false;
    return false;
  });
  for (let trapped = true; trapped;) {
    const [out, back] = [waysOf(open, 'with'), waysOf(open, 'against')].map((ways) =>
      reachedFrom(start, ways),
    );
    trapped = false;
    for (const street of open) {
      if (!street.oneWay || street.path.every((corner) => out.has(corner) && back.has(corner)))
        continue;
      street.oneWay = false;
      trapped = true;
    }
  }
}
