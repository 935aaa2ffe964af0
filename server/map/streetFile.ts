/*
 * Turns the stops of a trip into one flat file of nodes, edges and forbidden turns. streetFileOf
 * finds the towns near the stops, writes the streets of each with writeTown and joins it by
 * writeLink to the nearest town already written. They all share one FileWriter, so node numbers
 * run through the whole file, and edges and turns refer to nodes by these numbers. A town has to
 * be written before its link, because the link ends at nodes of that town.
 */
import { routeBetween } from './directions';
import { metersBetween, type LatLng } from './geometry';
import { gap, type Spot } from './plane';
import { netOf } from './streetNet';
import type { Street, StreetNet, StreetRank } from './streetNet.types';
import { townsNear, type Town } from './towns';

/** The streets around a trip, in the form in which phones keep them. */
export interface StreetFile {
  v: 1;
  /**
   * Longitude and latitude in turn, in millionths of a degree, each as the difference from the
   * node before; the first counts from zero.
   */
  nodes: number[];
  /**
   * Four numbers an edge: start node, end node, flags, and the place in names counted from 1, or 0
   * for no name.
   */
  edges: number[];
  classes: string[];
  names: [string, string][];
  /**
   * Four numbers a turn: the node turned at, the node come from, the node gone to, and NO_TURN.
   */
  turns: number[];
}

const CLASSES = ['trunk', 'primary', 'secondary', 'tertiary', 'minor', 'service', 'other'];
const CLASS_OF: Record<StreetRank, string> = {
  primary: 'primary',
  secondary: 'secondary',
  tertiary: 'tertiary',
  minor: 'minor',
  service: 'service',
  ferry: 'service',
  path: 'other',
};
const CARS_THERE = 1;
const CARS_BACK = 2;
const WALKERS = 4;
const NEAR_TOWN = 1200;
/** Towns farther apart than this are not joined: nobody drives there without a plan. */
const LONGEST_LINK = 130_000;
const DEGREE = 1_000_000;
const NO_TURN = 0;

class FileWriter {
  private readonly places: LatLng[] = [];
  private readonly edges: number[] = [];
  private readonly turns: number[] = [];
  private readonly names = new Map<string, number>();

  node(at: LatLng): number {
    return this.places.push(at) - 1;
  }

  street(path: number[], name: string, kind: string, ways: number): void {
    if (name && !this.names.has(name)) this.names.set(name, this.names.size + 1);
    // The ways fill the lowest three bits and the class the bits above: a one-way secondary street
    // has ways 1 + 4 and class 2, so 5 + 16 = 21.
    const flags = ways + CLASSES.indexOf(kind) * 8;
    for (let i = 0; i + 1 < path.length; i++) {
      this.edges.push(path[i], path[i + 1], flags, this.names.get(name) ?? 0);
    }
  }

  forbidTurn(via: number, from: number, to: number): void {
    this.turns.push(via, from, to, NO_TURN);
  }

  done(): StreetFile {
    let [lastLng, lastLat] = [0, 0];
    const nodes = this.places.flatMap(({ lat, lng }) => {
      const [x, y] = [Math.round(lng * DEGREE), Math.round(lat * DEGREE)];
      // Differences are taken between rounded values, so rounding errors do not add up along the
      // list.
      const step = [x - lastLng, y - lastLat];
      [lastLng, lastLat] = [x, y];
      return step;
    });
    const names = [...this.names.keys()].map((name): [string, string] => [name, '']);
    return { v: 1, nodes, edges: this.edges, classes: CLASSES, names, turns: this.turns };
  }
}

/** A crossing of two avenues at which the turn from one into the other is forbidden. */
function busyCrossing(streets: Street[]): [number, number, number] | null {
  const avenues = streets.filter(({ rank, bridge }) => rank === 'secondary' && !bridge);
  for (const { path } of avenues) {
    for (const [i, via] of path.slice(1, -1).entries()) {
      // Both avenues need a corner before via, hence the slice and the test above 0: paths 4-7-9
      // and 2-7-5 give [7, 4, 2].
      const other = avenues.find((street) => street.path !== path && street.path.indexOf(via) > 0);
      if (other) return [via, path[i], other.path[other.path.indexOf(via) - 1]];
    }
  }
  return null;
}

function nearestCorner(net: StreetNet, used: Set<number>, spot: Spot): number {
  let best = -1;
  for (const corner of used) {
    if (best < 0 || gap(net.corners[corner], spot) < gap(net.corners[best], spot)) best = corner;
  }
  return best;
}

interface Written {
  town: Town;
  nodeNear: (at: LatLng) => number;
}

function writeTown(file: FileWriter, town: Town): Written | null {
  const net = netOf(town);
  if (net.streets.length === 0) return null;
  const numbers = new Map<number, number>();
  const numberOf = (corner: number) => {
    // Streets that share a corner get the same node, which is what connects them.
    const known = numbers.get(corner);
    if (known !== undefined) return known;
    const number = file.node(net.plane.toLatLng(net.corners[corner]));
    numbers.set(corner, number);
    return number;
  };
  const forCars = new Set<number>();
  for (const { rank, name, path, oneWay } of net.streets) {
    const cars = rank === 'path' ? 0 : oneWay ? CARS_THERE : CARS_THERE + CARS_BACK;
    // Links end only at corners of two-way streets, so that cars can both arrive and leave there.
    if (cars === CARS_THERE + CARS_BACK) for (const corner of path) forCars.add(corner);
    file.street(path.map(numberOf), name, CLASS_OF[rank], cars + WALKERS);
  }
  const crossing = busyCrossing(net.streets)?.map(numberOf);
  if (crossing) file.forbidTurn(crossing[0], crossing[1], crossing[2]);
  return {
    town,
    nodeNear: (at) => numberOf(nearestCorner(net, forCars, net.plane.toSpot(at))),
  };
}

/** The road between two towns of a trip. */
function writeLink(file: FileWriter, from: Written, to: Written): void {
  const route = routeBetween(from.town.middle, to.town.middle, 'DRIVING');
  if (!route) return;
  const { points } = route;
  // The route's own ends give way to nodes of the towns; otherwise the link would not touch their
  // streets.
  const inner = points.slice(1, -1).map((at) => file.node(at));
  const path = [from.nodeNear(points[0]), ...inner, to.nodeNear(points[points.length - 1])];
  file.street(path, '', 'trunk', CARS_THERE + CARS_BACK);
}

/** Null when no stop lies in a town. */
export function streetFileOf(stops: LatLng[]): StreetFile | null {
  const towns = new Set(stops.flatMap((stop) => townsNear(stop, NEAR_TOWN)));
  const file = new FileWriter();
  const written: Written[] = [];
  for (const town of towns) {
    const next = writeTown(file, town);
    if (!next) continue;
    const away = ({ town: other }: Written) => metersBetween(other.middle, town.middle);
    const nearest = [...written].sort((a, b) => away(a) - away(b))[0];
    if (nearest && away(nearest) < LONGEST_LINK) writeLink(file, nearest, next);
    written.push(next);
  }
  return written.length > 0 ? file.done() : null;
}
