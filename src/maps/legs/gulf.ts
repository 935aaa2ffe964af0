import { contains, crossings, kmBetween, nearestEdge, type Outline, type Spot } from './outline';

const SHORTEST = 25;
const LINK_REACH = 25;
/** A way along the coast that is so many times longer than the way across is no way. */
const DETOUR = 8;

export const SNAP_METERS = 5000;

const coasts = new WeakMap<Outline, number[]>();

/** For each point, the kilometres along the coast from the first; the last is the whole coast. */
function coastOf(outline: Outline, perDegree: number): number[] {
  const known = coasts.get(outline);
  if (known) return known;
  const { points } = outline;
  const lengths = [0];
  points.forEach((point, i) =>
    lengths.push(lengths[i] + kmBetween(point, points[(i + 1) % points.length], perDegree)),
  );
  coasts.set(outline, lengths);
  return lengths;
}

/** Whether the straight way between two spots of one land crosses a gulf that no road goes round. */
export function crossesGulf(
  outline: Outline,
  a: Spot,
  b: Spot,
  perDegree: number,
  links: [Spot, Spot][],
): boolean {
  const km = kmBetween(a, b, perDegree);
  if (km < SHORTEST) return false;
  const edgeAt = (spot: Spot) => nearestEdge(outline, spot, SNAP_METERS, perDegree).edge;
  const spotAt = (t: number): Spot => [a[0] + t * (b[0] - a[0]), a[1] + t * (b[1] - a[1])];

  const isGulf = (from: { t: number; edge: number }, to: { t: number; edge: number }) => {
    const water = (to.t - from.t) * km;
    if (from.edge < 0 || to.edge < 0 || water < SHORTEST) return false;
    const coast = coastOf(outline, perDegree);
    const whole = coast[coast.length - 1];
    const along = Math.abs(coast[to.edge] - coast[from.edge]);
    if (Math.min(along, whole - along) < DETOUR * water) return false;
    const ends = [spotAt(from.t), spotAt(to.t)];
    const near = (x: Spot, y: Spot) => kmBetween(x, y, perDegree) <= LINK_REACH;
    return !links.some(
      ([one, other]) =>
        (near(one, ends[0]) && near(other, ends[1])) ||
        (near(other, ends[0]) && near(one, ends[1])),
    );
  };

  let onLand = contains(outline, a);
  let last = { t: 0, edge: onLand ? -1 : edgeAt(a) };
  for (const crossing of crossings(outline, a, b)) {
    if (!onLand && isGulf(last, crossing)) return true;
    onLand = !onLand;
    last = crossing;
  }
  return !onLand && isGulf(last, { t: 1, edge: edgeAt(b) });
}
