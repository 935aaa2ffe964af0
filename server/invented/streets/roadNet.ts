import { metersBetween, type LatLng } from '../land/geometry';
import { gap, type Spot } from '../land/plane';
import type { Town } from '../land/towns';
import { NetIndex } from './netIndex';
import type { Piece, RoadNet } from './roadNet.types';
import { netOf } from './streetNet';
import type { Street, StreetNet } from './streetNet.types';
import { turnRulesOf } from './turnRules';

/** Ways begin and end at nodes, so none is far from any door. */
const LONGEST_PIECE = 150;
const SHORTEST_PIECE = 8;

export const isForCars = ({ rank }: Pick<Street, 'rank'>): boolean => rank !== 'path';

/** The more ways a street may be used, the higher. */
const openness = (street: Street) => Number(isForCars(street)) * 2 - Number(!!street.oneWay);

const rounded = ({ lat, lng }: LatLng): LatLng => ({
  lat: Math.round(lat * 1e6) / 1e6,
  lng: Math.round(lng * 1e6) / 1e6,
});

/** Where people step out of the places that we know, by the two corners that the spot lies between. */
function doorsOf(town: Town, net: StreetNet): Map<string, Spot[]> {
  const index = new NetIndex(net);
  const doors = new Map<string, Spot[]>();
  for (const anchor of town.anchors) {
    const spot = net.plane.toSpot(anchor);
    for (const near of [index.nearest(spot), index.nearest(spot, isForCars)]) {
      if (!near) continue;
      const between = `${near.from} ${near.to}`;
      doors.set(between, [...(doors.get(between) ?? []), near.spot]);
    }
  }
  return doors;
}

/** The spots that divide a stretch, in order, none too near to another and none too far. */
function dividers(from: Spot, to: Spot, doors: Spot[]): Spot[] {
  const length = gap(from, to);
  const marks = [0];
  for (const mark of [...doors.map((door) => gap(from, door)).sort((a, b) => a - b), length]) {
    const last = marks.at(-1)!;
    const isEnd = mark === length;
    if (!isEnd && (mark - last < SHORTEST_PIECE || length - mark < SHORTEST_PIECE)) continue;
    const parts = Math.ceil((mark - last) / LONGEST_PIECE);
    for (let part = 1; part < parts; part++) marks.push(last + ((mark - last) * part) / parts);
    if (!isEnd) marks.push(mark);
  }
  return marks.slice(1).map((mark) => ({
    x: from.x + ((to.x - from.x) * mark) / length,
    y: from.y + ((to.y - from.y) * mark) / length,
  }));
}

function build(town: Town): RoadNet {
  const net = netOf(town);
  const doors = doorsOf(town, net);
  const spots: Spot[] = [];
  const placeOf = (node: number) => rounded(net.plane.toLatLng(spots[node]));
  const corners = new Map<number, number>();
  const nodeAt = (corner: number): number => {
    if (!corners.has(corner)) corners.set(corner, spots.push(net.corners[corner]) - 1);
    return corners.get(corner)!;
  };
  const pieces: Piece[] = [];
  const paved = new Set<string>();
  for (const street of [...net.streets].sort((a, b) => openness(b) - openness(a))) {
    for (let i = 0; i + 1 < street.path.length; i++) {
      const [a, b] = [street.path[i], street.path[i + 1]];
      // Where two streets were laid on one line, cars would go round in circles between its ends.
      const line = [a, b].sort().join(' ');
      if (paved.has(line)) continue;
      paved.add(line);
      const inside = dividers(net.corners[a], net.corners[b], doors.get(`${a} ${b}`) ?? []);
      const chain = [nodeAt(a), ...inside.map((spot) => spots.push(spot) - 1), nodeAt(b)];
      chain.slice(1).forEach((to, at) => {
        const from = chain[at];
        pieces.push({ from, to, street, meters: metersBetween(placeOf(from), placeOf(to)) });
      });
    }
  }
  return {
    nodes: spots.map((_, node) => placeOf(node)),
    pieces,
    turns: turnRulesOf(town, spots, pieces),
  };
}

const known = new WeakMap<StreetNet, RoadNet>();

export function roadNetOf(town: Town): RoadNet {
  const net = netOf(town);
  if (!known.has(net)) known.set(net, build(town));
  return known.get(net)!;
}
