/*
 * Turns a list of stops into the JSON text of a road graph. The stops first yield the towns and
 * the country roads between them, then each town's streets and each road become nodes and edges.
 * All of them share one map from coordinates to node numbers, so a road and a street that touch
 * the same point meet in one node.
 */
import { roadsBetween } from '../directions/directions';
import type { LatLng } from '../invented/land/geometry';
import type { Town } from '../invented/land/towns';
import { isForCars, roadNetOf } from '../invented/streets/roadNet';
import type { StreetRank } from '../invented/streets/streetNet.types';

/**
 * An edge stores its class as a position in this list, which goes into the file as well.
 */
const CLASSES = [
  'primary',
  'secondary',
  'tertiary',
  'minor',
  'service',
  'track',
  'other',
  'motorway',
  'ferry',
] as const;
type RoadClass = (typeof CLASSES)[number];

const classOf = (rank: StreetRank): RoadClass => (rank === 'path' ? 'track' : rank);

/**
 * Bits of an edge's use, FORTH leading from its first node to its second. They fill the lowest
 * three bits, and the class starts right above them.
 */
const FORTH = 1;
const BACK = 2;
const ON_FOOT = 4;

/** The file as it grows: flat lists of whole numbers, so that a phone reads it quickly. */
function openFile() {
  const [nodes, edges, turns]: number[][] = [[], [], []];
  const names = new Map<string, number>();
  let last = { lng: 0, lat: 0 };
  return {
    addNode(at: LatLng): number {
      // Each node is stored as its distance from the one before, in millionths of a degree,
      // longitude first. Rounding comes before subtracting, so errors don't add up along the list:
      // 12.5 and then 12.50001 give 12500000 and 10.
      const now = { lng: Math.round(at.lng * 1e6), lat: Math.round(at.lat * 1e6) };
      nodes.push(now.lng - last.lng, now.lat - last.lat);
      last = now;
      return nodes.length / 2 - 1;
    },
    addEdge(from: number, to: number, uses: number, road: RoadClass, name = '') {
      // Names count from 1 in order of first use, since 0 marks an edge without a name.
      if (name && !names.has(name)) names.set(name, names.size + 1);
      // A one-way tertiary street has uses 5 and class 2, so 5 | (2 << 3) gives 21.
      edges.push(from, to, uses | (CLASSES.indexOf(road) << 3), names.get(name) ?? 0);
    },
    addTurn: (at: number, from: number, to: number, only: boolean) =>
      void turns.push(at, from, to, only ? 1 : 0),
    text: () =>
      JSON.stringify({
        v: 1,
        nodes,
        edges,
        classes: CLASSES,
        names: [...names.keys()].map((name) => [name, '']),
        turns,
      }),
  };
}

const pause = () => new Promise((resolve) => setTimeout(resolve, 5));

/** The towns of the stops, and the roads through the country that join them. */
async function groundOf(stops: LatLng[]): Promise<{ towns: Set<Town>; roads: LatLng[][] }> {
  const towns = new Set<Town>();
  const roads = new Map<string, LatLng[]>();
  for (const [i, stop] of stops.entries()) {
    // Pairing a stop with itself covers a lone stop too. The last one has no next stop, and its
    // undefined goal gives an empty list.
    for (const goal of [stop, stops[i + 1]]) {
      // A town's streets take a while to lay out; other calls get their turn in between.
      await pause();
      for (const { town, points } of (goal && roadsBetween(stop, goal, 'DRIVING')) || []) {
        // A stretch used twice with the same points is kept once.
        if (town) towns.add(town);
        else roads.set(JSON.stringify(points), points);
      }
    }
  }
  return { towns, roads: [...roads.values()] };
}

/** The streets around the stops, as the app keeps them on a phone; null where there are none. */
export async function streetFileFor(stops: LatLng[]): Promise<string | null> {
  const { towns, roads } = await groundOf(stops);
  if (!towns.size) return null;
  const file = openFile();
  const known = new Map<string, number>();
  const nodeAt = (at: LatLng) => {
    // The key is the exact coordinates, before any rounding.
    const place = `${at.lat} ${at.lng}`;
    if (!known.has(place)) known.set(place, file.addNode(at));
    return known.get(place)!;
  };
  for (const town of towns) {
    await pause();
    const net = roadNetOf(town);
    // Pieces and turns count nodes within their own town; this list translates them into the
    // file's numbers.
    const nodes = net.nodes.map(nodeAt);
    for (const { from, to, street } of net.pieces) {
      const byCar = isForCars(street) ? (street.oneWay ? FORTH : FORTH | BACK) : 0;
      file.addEdge(nodes[from], nodes[to], ON_FOOT | byCar, classOf(street.rank), street.name);
    }
    for (const { at, from, to, only } of net.turns)
      file.addTurn(nodes[at], nodes[from], nodes[to], only);
  }
  for (const road of roads) {
    const nodes = road.map(nodeAt);
    nodes.slice(1).forEach((to, i) => {
      // Since the first node is cut off, nodes[i] is the one before `to`. A repeated point would
      // otherwise make an edge from a node to itself.
      if (to !== nodes[i]) file.addEdge(nodes[i], to, FORTH | BACK | ON_FOOT, 'motorway');
    });
  }
  return file.text();
}
