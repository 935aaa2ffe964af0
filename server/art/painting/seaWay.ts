/*
 * Finds a ship's way between two spots and returns it as a flat list of x and y. The picture is
 * cut into cells with a cost; the cost to the goal is spread from the goal over them, and the way
 * then walks downhill from the start. That zigzag of cells is straightened where water is open and
 * finally rounded into a curve.
 */
import type { Frame, Spot } from './frame';
import type { Ground } from './ground';

const STEP = 12;
/** Ships keep off the coast, but a port stands on it. */
const OFF_COAST = 26;
const PORT = 60;
const MOST_SWEEPS = 60;

/** Cuts the corners of a line again and again, until it is a curve. */
function curved(line: Spot[]): Spot[] {
  let soft = line;
  for (let round = 0; round < 3; round++) {
    // Replaces a segment by its points at a quarter and three quarters. The ends are put back, so
    // the line keeps both; its points double per round, 3 becoming 24 after three.
    const cut = soft.slice(1).flatMap((b, i) => {
      const a = soft[i];
      return [0.25, 0.75].map((t) => ({ x: a.x + (b.x - a.x) * t, y: a.y + (b.y - a.y) * t }));
    });
    soft = [soft[0], ...cut, soft[soft.length - 1]];
  }
  return soft;
}

/** The picture in cells, with what it costs a ship to cross each of them. */
function seaCells({ width, height, unit }: Frame, { shore }: Ground, ends: Spot[]) {
  const step = STEP * unit;
  const [columns, rows] = [Math.ceil(width / step), Math.ceil(height / step)];
  const spotOf = (cell: number): Spot => ({
    x: ((cell % columns) + 0.5) * step,
    y: (Math.floor(cell / columns) + 0.5) * step,
  });
  const around = [-1, 0, 1].flatMap((down) => [-1, 0, 1].map((across) => [across, down]));
  return {
    step,
    spotOf,
    cellOf: ({ x, y }: Spot) =>
      Math.min(rows - 1, Math.floor(y / step)) * columns +
      Math.min(columns - 1, Math.floor(x / step)),
    next: (cell: number): number[] =>
      around.flatMap(([across, down]) => {
        const [x, y] = [(cell % columns) + across, Math.floor(cell / columns) + down];
        return x < 0 || y < 0 || x >= columns || y >= rows ? [] : y * columns + x;
      }),
    isAcross: (a: number, b: number) => a % columns !== b % columns && Math.abs(a - b) !== 1,
    costs: Float32Array.from({ length: columns * rows }, (_, cell) => {
      const { x, y } = spotOf(cell);
      const off =
        -shore[Math.min(height - 1, Math.floor(y)) * width + Math.min(width - 1, Math.floor(x))];
      const isPort = ends.some((end) => Math.hypot(end.x - x, end.y - y) < PORT * unit);
      // A negative off means land. It is closed except near the two ends, where a high cost lets a
      // ship reach a port that isn't right at the water.
      if (off < 0) return isPort ? 6 : Infinity;
      return off < OFF_COAST * unit ? 2.5 : 1;
    }),
  };
}

type Cells = ReturnType<typeof seaCells>;

/** What the way from each cell to the goal costs. */
function waysTo(goal: number, { costs, next, isAcross }: Cells): Float32Array {
  const ways = new Float32Array(costs.length).fill(Infinity);
  ways[goal] = 0;
  // Sweeps run forwards and backwards in turn, so costs spread quickly in both directions. It ends
  // when a sweep improves nothing, or after 60.
  for (let sweep = 0, isChanged = true; isChanged && sweep < MOST_SWEEPS; sweep++) {
    isChanged = false;
    for (let i = 0; i < ways.length; i++) {
      const cell = sweep % 2 ? ways.length - 1 - i : i;
      if (costs[cell] === Infinity) continue;
      for (const other of next(cell)) {
        const way = ways[other] + costs[cell] * (isAcross(other, cell) ? 1.414 : 1);
        // The margin ignores rounding: ways holds 32-bit floats, so a sum could otherwise look
        // smaller than its own stored value again and again.
        if (way < ways[cell] - 1e-3) [ways[cell], isChanged] = [way, true];
      }
    }
  }
  return ways;
}

/** Straight on for as long as there is open water. */
function straightened(line: Spot[], { costs, cellOf, step }: Cells): Spot[] {
  const isOpen = (a: Spot, b: Spot) => {
    const steps = Math.ceil(Math.hypot(b.x - a.x, b.y - a.y) / step);
    for (let i = 1; i < steps; i++) {
      const x = a.x + ((b.x - a.x) * i) / steps;
      const y = a.y + ((b.y - a.y) * i) / steps;
      if (costs[cellOf({ x, y })] > 1) return false;
    }
    return true;
  };
  const kept = [line[0]];
  for (let at = 0; at < line.length - 1;) {
    const far = line.findLastIndex((spot, i) => i > at && isOpen(line[at], spot));
    // Without an open line far is -1, and the walk moves on by a single point, so the loop always
    // ends.
    at = Math.max(far, at + 1);
    kept.push(line[at]);
  }
  return kept;
}

/** The way of a ship around the land; straight where no water joins the two. */
export function seaWay(frame: Frame, ground: Ground, from: Spot, to: Spot): number[] {
  const cells = seaCells(frame, ground, [from, to]);
  const ways = waysTo(cells.cellOf(to), cells);
  const line = [from];
  let cell = cells.cellOf(from);
  // Infinity means that no way joins the two. The length limit ends the walk if no neighbour is
  // cheaper.
  while (ways[cell] > 0 && ways[cell] < Infinity && line.length < ways.length) {
    cell = cells
      .next(cell)
      .reduce((best, other) => (ways[other] < ways[best] ? other : best), cell);
    line.push(cells.spotOf(cell));
  }
  if (ways[cell] !== 0) return [from.x, from.y, to.x, to.y];
  const kept = straightened(line, cells);
  // The last point is the middle of the goal's cell; the exact spot takes its place.
  kept[kept.length - 1] = to;
  return curved(kept).flatMap(({ x, y }) => [x, y]);
}
