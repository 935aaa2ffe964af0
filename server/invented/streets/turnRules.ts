import type { Spot } from '../land/plane';
import type { Town } from '../land/towns';
import { randomFrom } from '../random';
import { carLanes, type Lane } from './lanes';
import type { Piece, TurnRule } from './roadNet.types';

const DRIVE_ON_THE_LEFT = 'AU CY GB HK ID IE IN JP KE LK MO MT MU MY MZ NA NP NZ SG TH TZ ZA'.split(
  ' ',
);
/** Of the corners where a side street meets an avenue. */
const SHARE_OF_CORNERS = 0.3;

const isAvenue = ({ street }: Piece) => street.rank === 'primary' || street.rank === 'secondary';

/** Whether a car can still get from everywhere to everywhere. */
function keepsAllReachable(nodes: number, pieces: Piece[], rules: TurnRule[]): boolean {
  const lanes = carLanes(nodes, pieces, rules);
  const next = lanes.all.map(lanes.after);
  const before: Lane[][] = lanes.all.map(() => []);
  next.forEach((ways, id) => ways.forEach((way) => before[way.id].push(lanes.all[id])));
  const reachedFrom = (start: Lane, ways: Lane[][]) => {
    const seen = new Set([start]);
    // A set also walks over what is added meanwhile.
    for (const lane of seen) for (const way of ways[lane.id]) seen.add(way);
    return [...seen];
  };
  const avenue = lanes.all.find(({ piece }) => isAvenue(piece));
  if (!avenue) return false;
  // A lane may be one that nobody comes to; the last one reached from there is not.
  const start = reachedFrom(avenue, next).at(-1)!;
  const used = new Set(lanes.all.map(({ to }) => to)).size;
  return (
    new Set(reachedFrom(start, next).map(({ to }) => to)).size === used &&
    new Set(reachedFrom(start, before).map(({ from }) => from)).size === used
  );
}

/** Avenues are not left across the oncoming cars at some corners, and not entered that way either. */
export function turnRulesOf(town: Town, spots: Spot[], pieces: Piece[]): TurnRule[] {
  const random = randomFrom(`${town.key} turns`);
  const side = DRIVE_ON_THE_LEFT.includes(town.countryCode) ? -1 : 1;
  const { leaving } = carLanes(spots.length, pieces, []);
  const isAcross = (from: number, at: number, to: number) => {
    const [a, b, c] = [spots[from], spots[at], spots[to]];
    return ((b.x - a.x) * (c.y - b.y) - (b.y - a.y) * (c.x - b.x)) * side > 0;
  };
  const rules = leaving.flatMap((ways, at): TurnRule[] => {
    const along = ways.filter(({ piece }) => isAvenue(piece));
    const [street] = ways.filter(({ piece }) => !isAvenue(piece));
    if (along.length !== 2 || ways.length !== 3 || random() > SHARE_OF_CORNERS) return [];
    const [one, other] = along.map(({ to }) => to);
    const coming = isAcross(one, at, street.to) ? one : other;
    if (random() < 0.5) return [{ at, from: coming, to: street.to, only: false }];
    const near = isAcross(street.to, at, one) ? other : one;
    return [{ at, from: street.to, to: near, only: true }];
  });
  return keepsAllReachable(spots.length, pieces, rules) ? rules : [];
}
