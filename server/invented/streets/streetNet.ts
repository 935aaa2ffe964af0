/*
 * Builds a town's street net once and keeps it for later calls. A block plan is laid around the
 * town's middle and bent, cut down to what stands on land, given its famous bridges, joined into
 * one net and led to the places; then streets get names and directions. All steps share one
 * `corners` array, which paths index, so corners may be appended but never removed or reordered.
 * They also share one sequence of random numbers, so an added or moved draw changes everything
 * drawn after it.
 */
import { gap, planeAround, type Spot } from '../land/plane';
import { shoreOf, type Shore } from '../land/shore';
import { type Anchor, type Town } from '../land/towns';
import { randomFrom } from '../random';
import { planBlocks, type BlockPlan } from './blocks';
import { letCarsThrough } from './carStreets';
import { joinIslands } from './joinIslands';
import { NetIndex } from './netIndex';
import { streetNamer } from './streetNames';
import type { Street, StreetNet } from './streetNet.types';
import { streetsOnLand } from './wetStreets';

/**
 * Invented streets: the same for the map and for directions, on every machine.
 * They reach every place that we know, and stay out of the water.
 */

/** The largest ground, in square metres, that a sight of this kind keeps as its park. */
const PARK_SIZES: Record<string, number> = { park: 1_100_000, zoo: 400_000, garden: 260_000 };
/** Square metres between the roads of a valley without houses. */
const WOODS = 300_000;
/**
 * Plans here lean less and bend less, unless the town is wild.
 */
const STRICT_GRIDS = ['US', 'AR', 'AE', 'CN'];
/** Towns in which people walk and boats drive have no avenues. */
const WITHOUT_CARS = ['venice'];
const DOOR = 60;
const MOST_NETS = 60;

type AnchorSpot = Spot & Anchor;

/** Slow waves that bend a straight plan, as hills and history do. */
function bender(random: () => number, strict: boolean): (spot: Spot) => Spot {
  const waves = [2600, 1500, 800].map((length) => {
    const angle = random() * Math.PI;
    // The longest wave sways by 49 to 114 m, or by 17 to 40 m in a strict grid.
    const size = (length / (strict ? 90 : 32)) * (0.6 + random() * 0.8);
    return { x: Math.cos(angle), y: Math.sin(angle), length, size, phase: random() * 6 };
  });
  return ({ x, y }) => {
    const bent = { x, y };
    for (const wave of waves) {
      // Each wave is measured at the unbent spot, so their order doesn't matter. The sway goes
      // sideways to the wave's direction.
      const along = (x * wave.x + y * wave.y) / wave.length;
      const sway = Math.sin(along * 2 * Math.PI + wave.phase) * wave.size;
      bent.x -= sway * wave.y;
      bent.y += sway * wave.x;
    }
    return bent;
  };
}

/**
 * Counts the edges that cross the spot's height to its right: an odd number means inside. Level
 * edges are skipped, which also avoids a division by zero.
 */
function holds(corners: Spot[], spot: Spot): boolean {
  let inside = false;
  corners.forEach((a, i) => {
    const b = corners[(i + 1) % corners.length];
    if (a.y > spot.y !== b.y > spot.y) {
      if (spot.x < a.x + ((spot.y - a.y) / (b.y - a.y)) * (b.x - a.x)) inside = !inside;
    }
  });
  return inside;
}

function planFor(town: Town, anchors: AnchorSpot[], random: () => number): BlockPlan {
  const strict = STRICT_GRIDS.includes(town.countryCode) && !town.wild;
  const parks = anchors.filter((anchor) => anchor.kind in PARK_SIZES);
  const awayFrom = (spot: Spot) => {
    // Without `guided`, distance counts from the first anchor, and the inner 30 % of the radius
    // counts as 0. Otherwise the nearest anchor decides.
    if (!town.guided) return Math.max(0, gap(anchors[0], spot) - town.radius * 0.3);
    let nearest = Infinity;
    for (const anchor of anchors) {
      const away = gap(anchor, spot);
      if (away < nearest) nearest = away;
    }
    return nearest;
  };
  const plan = planBlocks({
    radius: town.radius,
    random,
    lean: strict ? 0.12 : 0.7,
    // Blocks grow outward: 12,000 at distance 0, about 73,000 at 1,600 m, and 162,000 from 3,200 m
    // on.
    blockSize: (spot) =>
      town.wild ? WOODS : 12_000 + Math.min(1, awayFrom(spot) / 3200) ** 1.3 * 150_000,
    wantsPark: (corners, size) => {
      if (town.wild) return size < WOODS;
      // Draws a random number only for sizes in this range, so the sizes met decide how far the
      // sequence moves.
      if (size > 30_000 && size < 90_000 && random() < 0.012) return true;
      return parks.some(
        (park) => size < PARK_SIZES[park.kind] && size > 25_000 && holds(corners, park),
      );
    },
  });
  const bend = bender(random, strict);
  return {
    ...plan,
    corners: plan.corners.map(bend),
    parks: plan.parks.map((park) => ({ corners: park.corners.map(bend) })),
  };
}

/** A short lane to each place that stands back from the streets. */
function reachPlaces(corners: Spot[], streets: Street[], places: Spot[]): void {
  const index = new NetIndex({ corners, streets });
  for (const place of places) {
    const near = index.nearest(place, (street) => street.rank !== 'ferry' && !street.bridge);
    // Everything beyond this line is more than 60 m away, so `share` below stays positive. A
    // corner 100 m off gives 0.85, and the lane ends 15 m before the place.
    if (!near || near.away <= DOOR) continue;
    const [from, to] = [corners[near.from], corners[near.to]];
    const start = gap(from, place) < gap(to, place) ? near.from : near.to;
    const way = gap(corners[start], place);
    const share = (way - 15) / way;
    corners.push({
      x: corners[start].x + (place.x - corners[start].x) * share,
      y: corners[start].y + (place.y - corners[start].y) * share,
    });
    const lane: Street = { rank: 'service', name: '', path: [start, corners.length - 1] };
    streets.push(lane);
    // Lets the next places branch off this lane.
    index.add(lane);
  }
}

/** A bridge that people travel to see gets its own crossing, under its own name. */
function crossAt(bridge: AnchorSpot, shore: Shore, corners: Spot[], streets: Street[]): void {
  // Walks from the bridge in steps of 15 m until the ground is more than 15 m inland; Infinity
  // when 1,485 m don't suffice.
  const wetTo = (angle: number) => {
    let reach = 0;
    while (reach < 1500) {
      const spot = { x: bridge.x + Math.cos(angle) * reach, y: bridge.y + Math.sin(angle) * reach };
      if (shore.inland(spot) > 15) return reach;
      reach += 15;
    }
    return Infinity;
  };
  // The spot itself is well on land, so there is no water to measure from here.
  if (wetTo(0) === 0) return;
  // Half a turn in steps of 10 degrees is enough, as `width` adds the opposite direction.
  const angles = Array.from({ length: 18 }, (_, i) => (i / 18) * Math.PI);
  const width = (angle: number) => wetTo(angle) + wetTo(angle + Math.PI);
  const best = angles.reduce((a, b) => (width(b) < width(a) ? b : a));
  if (width(best) === Infinity) return;
  const index = new NetIndex({ corners, streets });
  const ends = [best, best + Math.PI].map((angle) => {
    const reach = wetTo(angle) + 5;
    corners.push({ x: bridge.x + Math.cos(angle) * reach, y: bridge.y + Math.sin(angle) * reach });
    const end = corners.length - 1;
    // The index was made before the approaches, so the second end can't attach to the first one's.
    const near = index.nearest(corners[end], (street) => !street.bridge);
    if (near) streets.push({ rank: 'minor', name: '', path: [near.from, end] });
    return end;
  });
  streets.push({ rank: 'tertiary', name: bridge.name, path: ends, bridge: true });
}

function build(town: Town): StreetNet {
  const random = randomFrom(town.key);
  const plane = planeAround(town.middle);
  const shore = shoreOf(town);
  const anchors = town.anchors.map((anchor) => ({ ...anchor, ...plane.toSpot(anchor) }));
  const plan = planFor(town, anchors, random);
  // The same array as the plan's, so the indexes in `plan.blocks` still hold after corners are
  // appended.
  const corners = plan.corners;
  let streets = streetsOnLand(plan, shore);
  if (streets.length === 0) return { plane, corners: [], streets: [], parks: [], blocks: [] };
  // Must come before joinIslands, which then sees both shores as one piece and needs no other link
  // there.
  for (const anchor of anchors) {
    if (anchor.kind === 'bridge') crossAt(anchor, shore, corners, streets);
  }
  streets = joinIslands(corners, streets, anchors);
  reachPlaces(
    corners,
    streets,
    anchors.filter((anchor) => shore.inland(anchor) > 0),
  );
  const nameFor = streetNamer(town.countryCode, random);
  for (const street of streets) {
    const isAvenue = street.rank === 'primary' || street.rank === 'secondary';
    // A crossing keeps the bridge's name, and then no name is drawn.
    if (street.rank !== 'path' && street.rank !== 'service') street.name ||= nameFor(isAvenue);
    // Comes after the naming, so these streets still get an avenue's name.
    if (isAvenue && WITHOUT_CARS.includes(town.key)) street.rank = 'tertiary';
    street.oneWay = street.rank === 'minor' && random() < 0.25;
  }
  letCarsThrough(streets);
  const parks = plan.parks
    .map((park) => park.corners)
    .filter((park) => park.every((corner) => shore.inland(corner) > 5));
  // One corner too near the water drops the whole block.
  const blocks = plan.blocks
    .map((block) => block.map((corner) => corners[corner]))
    .filter((block) => block.every((corner) => shore.inland(corner) > 12));
  return { plane, corners, streets, parks, blocks };
}

const nets = new Map<string, StreetNet>();

export function netOf(town: Town): StreetNet {
  const known = nets.get(town.key);
  if (known) return known;
  const net = build(town);
  // A Map keeps the order of insertion, so the net built first goes, however recently it was used.
  if (nets.size >= MOST_NETS) nets.delete(nets.keys().next().value!);
  nets.set(town.key, net);
  return net;
}
