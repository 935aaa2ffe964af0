/*
 * Cuts each planned street into runs of corners that stand on dry ground. Where water parts two
 * dry corners, the run ends and a bridge joins them if the street's class allows that length.
 * Bridges use the corners at the ends of the runs, which keeps both sides connected.
 */
import { gap, type Spot } from '../land/plane';
import type { Shore } from '../land/shore';
import type { BlockPlan, StreetClass } from './blocks';
import type { Street } from './streetNet.types';

/** The widest water that a street of each class crosses on a bridge, in metres. */
const LONGEST_BRIDGE: Record<StreetClass, number> = {
  primary: 1400,
  secondary: 650,
  tertiary: 170,
  minor: 75,
  path: 60,
};
const BANK = 8;

function isDry(shore: Shore, a: Spot, b: Spot): boolean {
  const length = gap(a, b);
  const middle = { x: (a.x + b.x) / 2, y: (a.y + b.y) / 2 };
  // A shore farther from the middle than half the length can't touch the stretch: 100 m needs more
  // than 58.
  if (shore.inland(middle) > length / 2 + BANK) return true;
  // The ends are left out, as the caller passes only dry corners.
  for (let step = 1; step * 30 < length; step++) {
    const share = (step * 30) / length;
    const spot = { x: a.x + (b.x - a.x) * share, y: a.y + (b.y - a.y) * share };
    if (shore.inland(spot) < BANK) return false;
  }
  return true;
}

/** The parts of the planned streets that stand on ground, joined by bridges where they are short. */
export function streetsOnLand(plan: BlockPlan, shore: Shore): Street[] {
  const dry = plan.corners.map((corner) => shore.inland(corner) >= BANK);
  return plan.cuts.flatMap(({ rank, corners }) => {
    const streets: Street[] = [];
    let path: number[] = [];
    const finish = () => {
      if (path.length > 1) streets.push({ rank, name: '', path });
    };
    for (const { corner } of corners) {
      // Wet corners are skipped, so a gap runs from the last dry corner to the next.
      if (!dry[corner]) continue;
      const last = path.at(-1);
      if (last === undefined) {
        path = [corner];
        continue;
      }
      const [from, to] = [plan.corners[last], plan.corners[corner]];
      if (isDry(shore, from, to)) {
        path.push(corner);
        continue;
      }
      finish();
      // Over 90 m of water a tertiary street gets a bridge, but a minor one goes on as a separate
      // piece.
      if (gap(from, to) <= LONGEST_BRIDGE[rank]) {
        streets.push({ rank, name: '', path: [last, corner], bridge: true });
      }
      path = [corner];
    }
    finish();
    return streets;
  });
}
