import { metersBetween, type LatLng } from '../land/geometry';
import type { Town } from '../land/towns';
import { carLanes, footLanes, type Lane, type Lanes } from './lanes';
import { roadNetOf } from './roadNet';
import type { Piece, RoadNet } from './roadNet.types';
import { shortestPath, type Way } from './shortestPath';
import type { StreetRank } from './streetNet.types';

export type GroundMode = 'WALKING' | 'BICYCLING' | 'DRIVING' | 'TRANSIT';

/** A stretch of one road. */
export interface Stretch {
  name: string;
  points: LatLng[];
  meters: number;
  seconds: number;
  /** Whose streets these are; none for a road through the country, or to a door. */
  town?: Town;
  isFerry?: boolean;
}

/** Metres a second, with lights and corners. */
const CAR_SPEEDS: Record<StreetRank, number> = {
  primary: 45 / 3.6,
  secondary: 40 / 3.6,
  tertiary: 35 / 3.6,
  minor: 28 / 3.6,
  service: 12 / 3.6,
  path: 15 / 3.6,
  ferry: 25 / 3.6,
};
const SPEEDS = { WALKING: 1.35, BICYCLING: 4.2, TRANSIT: 6 };

/** How far from a door a way may begin, at how many nodes, and how fast people get there. */
const REACH = 150;
const MOST_NODES = 6;
const TO_THE_STREET = SPEEDS.WALKING / 2;

interface Roads extends RoadNet {
  car: Lanes;
  foot: Lanes;
}
const known = new WeakMap<RoadNet, Roads>();

function roadsOf(town: Town): Roads {
  const net = roadNetOf(town);
  const { nodes, pieces, turns } = net;
  if (!known.has(net)) {
    const [car, foot] = [carLanes(nodes.length, pieces, turns), footLanes(nodes.length, pieces)];
    known.set(net, { ...net, car, foot });
  }
  return known.get(net)!;
}

/** Nodes at which a way may begin or end, with the seconds that it takes to get there. */
function nodesNear(at: LatLng, nodes: LatLng[], { leaving }: Lanes): Map<number, number> {
  const near: { node: number; away: number }[] = [];
  let nearest = { node: -1, away: Infinity };
  nodes.forEach((place, node) => {
    // Most are too far north or south: no need to measure those.
    const north = Math.abs(place.lat - at.lat) * 111_000;
    if (north > Math.max(REACH, nearest.away) || !leaving[node].length) return;
    const found = { node, away: metersBetween(place, at) };
    if (found.away < nearest.away) nearest = found;
    if (found.away <= REACH) near.push(found);
  });
  near.sort((a, b) => a.away - b.away);
  // Who stands off the roads begins where the first one passes.
  const ends = near.length ? near.slice(0, MOST_NODES) : nearest.node < 0 ? [] : [nearest];
  return new Map(ends.map(({ node, away }) => [node, away / TO_THE_STREET]));
}

/** The way along a town's streets between two points; null when the town has none. */
export function alongStreets(
  town: Town,
  from: LatLng,
  to: LatLng,
  mode: GroundMode,
): Stretch[] | null {
  const { nodes, car, foot } = roadsOf(town);
  const isCar = mode === 'DRIVING' || mode === 'TRANSIT';
  const lanes = isCar ? car : foot;
  const [starts, ends] = [from, to].map((at) => nodesNear(at, nodes, lanes));
  const secondsOn = ({ meters, street }: Piece) =>
    meters / (isCar ? CAR_SPEEDS[street.rank] : SPEEDS.WALKING);

  // Each lane is a state of its own: where a car may turn depends on where it comes from.
  const [start, end] = [lanes.all.length, lanes.all.length + 1];
  const enter = (lane: Lane, wait = 0): Way<Lane | null> => ({
    to: lane.id,
    cost: wait + secondsOn(lane.piece),
    by: lane,
  });
  const arrive = (node: number, wait = 0): Way<Lane | null>[] =>
    ends.has(node) ? [{ to: end, cost: wait + ends.get(node)!, by: null }] : [];
  const path = shortestPath(
    start,
    end,
    (state) => {
      if (state !== start) {
        const lane = lanes.all[state];
        return [...arrive(lane.to), ...lanes.after(lane).map((next) => enter(next))];
      }
      return [...starts].flatMap(([node, wait]) => [
        ...arrive(node, wait),
        ...lanes.leaving[node].map((lane) => enter(lane, wait)),
      ]);
    },
    (state) =>
      state >= start
        ? 0
        : metersBetween(nodes[lanes.all[state].to], to) /
          (isCar ? CAR_SPEEDS.primary : SPEEDS.WALKING),
    lanes.all.length,
  );
  if (!path) return null;
  const way = path.flatMap(({ by }) => by ?? []);
  if (way.length) return stretchesOf(way, nodes, mode).map((stretch) => ({ ...stretch, town }));
  const door = nodes[[...starts.keys()].find((node) => ends.has(node))!];
  return [{ name: '', points: [door, door], meters: 0, seconds: 0, town }];
}

/** Joins lanes of the same street, so that each turn begins a new stretch. */
function stretchesOf(way: Lane[], nodes: LatLng[], mode: GroundMode): Stretch[] {
  const stretches: Stretch[] = [];
  let before: Piece['street'] | null = null;
  for (const { from, to, piece } of way) {
    const { street, meters } = piece;
    const current = stretches.at(-1);
    const isSame =
      current && (street === before || (street.name !== '' && street.name === current.name));
    const stretch = isSame
      ? current
      : {
          name: street.name,
          points: [nodes[from]],
          meters: 0,
          seconds: 0,
          isFerry: street.rank === 'ferry',
        };
    if (!isSame) stretches.push(stretch);
    stretch.points.push(nodes[to]);
    stretch.meters += meters;
    stretch.seconds += meters / (mode === 'DRIVING' ? CAR_SPEEDS[street.rank] : SPEEDS[mode]);
    before = street;
  }
  return stretches;
}
