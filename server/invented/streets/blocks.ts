import { gap, type Spot } from '../land/plane';

/** Streets as a town grows them: large grounds are cut in two again and again, each cut a street. */

export type StreetClass = 'primary' | 'secondary' | 'tertiary' | 'minor' | 'path';

/** A straight street with the corners that lie on it, each with its share of the way. */
interface Cut {
  rank: StreetClass;
  corners: { corner: number; share: number }[];
}

interface Park {
  corners: Spot[];
}

interface Ground {
  corners: number[];
  /** The street under each side, from the corner of the same index to the next. */
  sides: number[];
  park: boolean;
}

export interface BlockPlan {
  corners: Spot[];
  cuts: Cut[];
  parks: Park[];
  /** Corners of the built grounds that are left between the streets. */
  blocks: number[][];
}

interface BlockWishes {
  radius: number;
  random: () => number;
  /** The size in square metres at which a ground around this spot is no longer cut. */
  blockSize: (spot: Spot) => number;
  /** A park wants the ground around this spot whole. */
  wantsPark: (corners: Spot[], size: number) => boolean;
  /** How far cuts lean from the right angle: 0 gives a strict grid. */
  lean: number;
}

const SAME_CORNER = 24;
const LARGEST_BUILT = 60_000;

function sizeOf(corners: Spot[]): number {
  let double = 0;
  corners.forEach((from, i) => {
    const to = corners[(i + 1) % corners.length];
    double += from.x * to.y - to.x * from.y;
  });
  return Math.abs(double) / 2;
}

function middleOf(corners: Spot[]): Spot {
  const sum = corners.reduce((a, b) => ({ x: a.x + b.x, y: a.y + b.y }));
  return { x: sum.x / corners.length, y: sum.y / corners.length };
}

const rankFor = (size: number, park: boolean): StreetClass => {
  if (park) return 'path';
  if (size > 1.2e7) return 'primary';
  if (size > 2.2e6) return 'secondary';
  return size > 2.8e5 ? 'tertiary' : 'minor';
};

export function planBlocks(wishes: BlockWishes): BlockPlan {
  const { random } = wishes;
  const corners: Spot[] = [];
  const cuts: Cut[] = [];
  const parks: Park[] = [];
  const blocks: number[][] = [];

  const join = (from: number, to: number, rank: StreetClass): number => {
    cuts.push({
      rank,
      corners: [
        { corner: from, share: 0 },
        { corner: to, share: 1 },
      ],
    });
    return cuts.length - 1;
  };

  /** A corner on a side of a ground: one that is there already when it is near enough. */
  const cornerOn = (side: number, spot: Spot): number => {
    const cut = cuts[side];
    const near = cut.corners
      .map(({ corner }) => ({ corner, away: gap(corners[corner], spot) }))
      .reduce((a, b) => (b.away < a.away ? b : a));
    if (near.away < SAME_CORNER) return near.corner;
    const [start, end] = [corners[cut.corners[0].corner], corners[cut.corners[1].corner]];
    corners.push(spot);
    cut.corners.push({ corner: corners.length - 1, share: gap(start, spot) / gap(start, end) });
    return corners.length - 1;
  };

  const divide = (ground: Ground): Ground[] => {
    const spots = ground.corners.map((corner) => corners[corner]);
    const size = sizeOf(spots);
    const middle = middleOf(spots);
    const park = ground.park || wishes.wantsPark(spots, size);
    if (park && !ground.park) parks.push({ corners: spots });
    const enough = wishes.blockSize(middle) * (0.7 + random() * 0.9) * (park ? 1.6 : 1);
    if (size < enough) {
      if (!park && size < LARGEST_BUILT) blocks.push(ground.corners);
      return [];
    }

    const longest = longestWay(spots);
    const lean = (random() - 0.5) * wishes.lean * (size > 1e6 ? 1 : 0.45);
    const along = Math.atan2(longest.y, longest.x) + lean;
    const normal = { x: Math.cos(along), y: Math.sin(along) };
    const shift = (random() - 0.5) * 0.22 * Math.hypot(longest.x, longest.y);
    const level = middle.x * normal.x + middle.y * normal.y + shift;
    const sideOf = spots.map((spot) => spot.x * normal.x + spot.y * normal.y - level);
    const crossed = spots.flatMap((_, i) =>
      sideOf[i] > 0 !== sideOf[(i + 1) % spots.length] > 0 ? [i] : [],
    );
    if (crossed.length !== 2) return [];
    const [first, second] = crossed.map((i) => {
      const [from, to] = [spots[i], spots[(i + 1) % spots.length]];
      const share = sideOf[i] / (sideOf[i] - sideOf[(i + 1) % spots.length]);
      const spot = { x: from.x + (to.x - from.x) * share, y: from.y + (to.y - from.y) * share };
      return cornerOn(ground.sides[i], spot);
    });
    if (first === second) return [];
    const street = join(first, second, rankFor(size, park));
    return [
      walkRound(ground, crossed[0], first, crossed[1], second, street, park),
      walkRound(ground, crossed[1], second, crossed[0], first, street, park),
    ].filter((half) => half.corners.length >= 3);
  };

  let grounds = [outline(wishes, corners, join)];
  while (grounds.length > 0) grounds = grounds.flatMap(divide);
  for (const cut of cuts) cut.corners.sort((a, b) => a.share - b.share);
  return { corners, cuts, parks, blocks };
}

function outline(
  { radius, random }: BlockWishes,
  corners: Spot[],
  join: (from: number, to: number, rank: StreetClass) => number,
): Ground {
  const isLarge = radius > 3000;
  const count = isLarge ? 14 : 9;
  const turn = random() * Math.PI;
  for (let i = 0; i < count; i++) {
    const angle = turn + (i / count) * 2 * Math.PI;
    const reach = radius * (isLarge ? 0.88 + random() * 0.12 : 0.6 + random() * 0.4);
    corners.push({ x: Math.cos(angle) * reach, y: Math.sin(angle) * reach });
  }
  const all = corners.map((_, i) => i);
  const rank = isLarge ? 'primary' : 'minor';
  return { corners: all, sides: all.map((i) => join(i, (i + 1) % count, rank)), park: false };
}

/** The direction in which the ground is longest, as long as the ground is that way. */
function longestWay(spots: Spot[]): Spot {
  let best = { x: 1, y: 0 };
  let bestRatio = 0;
  spots.forEach((from, i) => {
    const to = spots[(i + 1) % spots.length];
    const length = gap(from, to);
    if (length < 1) return;
    const way = { x: (to.x - from.x) / length, y: (to.y - from.y) / length };
    const spread = (x: number, y: number) => {
      const values = spots.map((spot) => spot.x * x + spot.y * y);
      return Math.max(...values) - Math.min(...values);
    };
    const [ahead, across] = [spread(way.x, way.y), spread(-way.y, way.x)];
    const ratio = Math.max(ahead / across, across / ahead) * (1 + length / 1e6);
    if (ratio <= bestRatio) return;
    bestRatio = ratio;
    best =
      ahead > across
        ? { x: way.x * ahead, y: way.y * ahead }
        : { x: -way.y * across, y: way.x * across };
  });
  return best;
}

/** The half of a ground that begins behind one end of a cut and returns from its other end. */
function walkRound(
  ground: Ground,
  start: number,
  startCorner: number,
  end: number,
  endCorner: number,
  street: number,
  park: boolean,
): Ground {
  const count = ground.corners.length;
  const corners = [startCorner];
  const sides = [ground.sides[start]];
  for (let i = (start + 1) % count; ; i = (i + 1) % count) {
    const corner = ground.corners[i];
    if (corner === corners.at(-1)) sides[sides.length - 1] = ground.sides[i];
    else {
      corners.push(corner);
      sides.push(ground.sides[i]);
    }
    if (i === end) break;
  }
  if (corners.at(-1) === endCorner) sides[sides.length - 1] = street;
  else {
    corners.push(endCorner);
    sides.push(street);
  }
  return { corners, sides, park };
}
