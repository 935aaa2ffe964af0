/*
 * Finds the cheapest way between two points along the streets of one town and tells it as
 * stretches. alongStreets gets the graph from walkable, moves both points onto streets and adds
 * them as two extra nodes for shortestPath; stretchesOf then joins the steps of the path. The
 * search measures on the plane of the town, while the metres in the result are measured between
 * coordinates.
 */
import { metersBetween, type LatLng } from './geometry';
import { NetIndex, type OnStreet } from './netIndex';
import { gap } from './plane';
import { shortestPath, type Way } from './shortestPath';
import { netOf } from './streetNet';
import type { Street, StreetNet, StreetRank } from './streetNet.types';
import type { Town } from './towns';

export type GroundMode = 'WALKING' | 'BICYCLING' | 'DRIVING' | 'TRANSIT';

/** A stretch of one road. */
export interface Stretch {
  name: string;
  points: LatLng[];
  meters: number;
  seconds: number;
}

/** Metres a second, with lights and corners. */
const CAR_SPEEDS: Record<StreetRank, number> = {
  primary: 11,
  secondary: 9,
  tertiary: 7.5,
  minor: 5.5,
  service: 4,
  path: 2,
  ferry: 5,
};
const SPEEDS = { WALKING: 1.3, BICYCLING: 4.2, TRANSIT: 6 };
/** How much longer a way along avenues may be before cars and buses turn into smaller streets. */
const CAR_DETOURS: Partial<Record<StreetRank, number>> = { tertiary: 1.1, minor: 1.6, service: 2 };

const speedOn = (rank: StreetRank, mode: GroundMode): number =>
  mode === 'DRIVING' ? CAR_SPEEDS[rank] : rank === 'ferry' ? CAR_SPEEDS.ferry : SPEEDS[mode];

interface Walkable {
  index: NetIndex;
  ways: { to: number; length: number; street: Street; against: boolean }[][];
}

/**
 * Built once for each net and freed with it; a net changed after the first call would keep its old
 * ways.
 */
const walkables = new WeakMap<StreetNet, Walkable>();

function walkable(net: StreetNet): Walkable {
  const known = walkables.get(net);
  if (known) return known;
  const ways: Walkable['ways'] = net.corners.map(() => []);
  for (const street of net.streets) {
    for (let i = 0; i + 1 < street.path.length; i++) {
      const [a, b] = [street.path[i], street.path[i + 1]];
      const length = gap(net.corners[a], net.corners[b]);
      ways[a].push({ to: b, length, street, against: false });
      ways[b].push({ to: a, length, street, against: true });
    }
  }
  const made = { index: new NetIndex(net), ways };
  walkables.set(net, made);
  return made;
}

const carriesCars = (street: Street) => street.rank !== 'path';

/** The way along a town's streets between two points; null when the town has none. */
export function alongStreets(
  town: Town,
  from: LatLng,
  to: LatLng,
  mode: GroundMode,
): Stretch[] | null {
  const net = netOf(town);
  const { index, ways } = walkable(net);
  const isCar = mode === 'DRIVING' || mode === 'TRANSIT';
  // Holds for choosing the two streets as well as for the search, so a car neither starts nor ends
  // on a footpath.
  const fits = isCar ? carriesCars : () => true;
  const start = index.nearest(net.plane.toSpot(from), fits);
  const end = index.nearest(net.plane.toSpot(to), fits);
  if (!start || !end) return null;

  // The two points stand between corners: they join the net as corners of their own.
  const [startNode, endNode] = [net.corners.length, net.corners.length + 1];
  const spotOf = (node: number) =>
    node === startNode ? start.spot : node === endNode ? end.spot : net.corners[node];
  // The cost is time, raised by the detour factor for cars and buses on small streets: 100 metres
  // of a minor street cost a car 100 / 5.5 × 1.6, about 29, instead of 18.
  const way = (to_: number, length: number, street: Street): Way<Street> => ({
    to: to_,
    cost: (length / speedOn(street.rank, mode)) * ((isCar && CAR_DETOURS[street.rank]) || 1),
    by: street,
  });
  // ways has no entry for endNode, so the search has to stop there without asking for more.
  const waysFrom = (node: number): Way<Street>[] => {
    if (node === startNode) return leave(start, end);
    const found = ways[node]
      .filter(({ street, against }) => fits(street) && !(isCar && street.oneWay && against))
      .map(({ to: next, length, street }) => way(next, length, street));
    // On a one-way street a car can reach the end only from the corner before it.
    if (node === end.from || (node === end.to && !(isCar && end.street.oneWay))) {
      found.push(way(endNode, gap(net.corners[node], end.spot), end.street));
    }
    return found;
  };
  const leave = (at: OnStreet, goal: OnStreet): Way<Street>[] => {
    const found = [way(at.to, gap(at.spot, net.corners[at.to]), at.street)];
    if (!(isCar && at.street.oneWay)) {
      found.push(way(at.from, gap(at.spot, net.corners[at.from]), at.street));
    }
    if (at.street === goal.street && at.from === goal.from) {
      found.push(way(endNode, gap(at.spot, goal.spot), at.street));
    }
    return found;
  };
  // The highest speed the mode reaches on any rank, so that the estimate does not exceed the real
  // cost. For walkers that is the ferry's 5, not 1.3.
  const fastest =
    mode === 'DRIVING' ? CAR_SPEEDS.primary : Math.max(SPEEDS[mode], CAR_SPEEDS.ferry);
  const path = shortestPath(
    startNode,
    endNode,
    waysFrom,
    (node) => gap(spotOf(node), end.spot) / fastest,
  );
  if (!path) return null;
  return stretchesOf(path, startNode, mode, (node) => net.plane.toLatLng(spotOf(node)));
}

/** Joins steps on the same street, so that each turn begins a new stretch. */
function stretchesOf(
  path: Way<Street>[],
  start: number,
  mode: GroundMode,
  placeOf: (node: number) => LatLng,
): Stretch[] {
  const stretches: Stretch[] = [];
  let at = placeOf(start);
  let street: Street | null = null;
  for (const { to, by } of path) {
    const next = placeOf(to);
    const current = stretches.at(-1);
    // Streets without a name join only when they are the same street; otherwise different unnamed
    // ones would merge.
    const isSame = current && (by === street || (by.name !== '' && by.name === current.name));
    // A new stretch begins with the last point of the one before, so the drawn line has no gap.
    const stretch = isSame ? current : { name: by.name, points: [at], meters: 0, seconds: 0 };
    if (!isSame) stretches.push(stretch);
    stretch.points.push(next);
    const meters = metersBetween(at, next);
    stretch.meters += meters;
    // The detour factor is left out here, so these are seconds of travel: 110 metres of primary
    // and 90 of secondary street give a car 10 + 10.
    stretch.seconds += meters / speedOn(by.rank, mode);
    street = by;
    at = next;
  }
  return stretches;
}
