/*
 * Builds the road graph in memory from the flat number lists of a street file. Nodes are placed
 * first and filed in a grid of small cells, then edges are checked and measured between them. The
 * work is a generator that yields between runs, so its caller decides when to go on; the graph is
 * complete only when it returns.
 */
import { haversine } from '@/trips/facts/haversine';

import type { RoadGraph, StreetFile } from './street.types';

/** Items between two chances to rest. */
const RUN = 4000;
const CELL_DEGREES = 0.002;

/**
 * Rounds down, not towards zero: -0.001 degrees is in cell -1 and 0.001 in cell 0.
 */
export const cellOf = (degrees: number): number => Math.floor(degrees / CELL_DEGREES);
/**
 * Latitudes give rows from -45,000 to 45,000, far fewer than the factor, so two cells can't share
 * a key.
 */
export const cellKey = (column: number, row: number): number => column * 1_000_003 + row;

/**
 * Each node is stored as its step from the one before, in millionths of a degree. Runs must
 * therefore be placed in order.
 */
function placeNodes({ lng, lat, grid }: RoadGraph, deltas: ArrayLike<number>, first: number): void {
  const end = Math.min(first + RUN, lng.length);
  // Picks up at the last node of the run before. Rounding restores the whole number, so that no
  // error builds up between runs.
  let east = first ? Math.round(lng[first - 1] * 1e6) : 0;
  let north = first ? Math.round(lat[first - 1] * 1e6) : 0;
  for (let node = first; node < end; node++) {
    lng[node] = (east += deltas[node * 2]) / 1e6;
    lat[node] = (north += deltas[node * 2 + 1]) / 1e6;
    const key = cellKey(cellOf(lng[node]), cellOf(lat[node]));
    const cell = grid.get(key);
    if (cell) cell.push(node);
    else grid.set(key, [node]);
  }
}

function layEdges(graph: RoadGraph, edges: ArrayLike<number>, first: number): void {
  const { lng, lat, edgeA, edgeB, flags, edgeName, length, names } = graph;
  const end = Math.min(first + RUN, length.length);
  for (let edge = first; edge < end; edge++) {
    const a = edges[edge * 4];
    const b = edges[edge * 4 + 1];
    // Names count from 1 in the file, and 0 means none, which becomes -1 here.
    const name = edges[edge * 4 + 3] - 1;
    // Also refuses what is no number.
    if (!(
      a >= 0 &&
      a < lng.length &&
      b >= 0 &&
      b < lng.length &&
      name >= -1 &&
      name < names.length
    ))
      throw new Error(`Road file with a broken edge ${edge}`);
    edgeA[edge] = a;
    edgeB[edge] = b;
    flags[edge] = edges[edge * 4 + 2];
    edgeName[edge] = name;
    length[edge] = haversine(lat[a], lng[a], lat[b], lng[b]);
  }
}

/**
 * Groups the rules by the node in the first of their four numbers. An incomplete group at the end
 * is ignored.
 */
function readTurns(turns: ArrayLike<number>): RoadGraph['turns'] {
  const byNode: RoadGraph['turns'] = new Map();
  for (let i = 0; i + 3 < turns.length; i += 4) {
    const rule = { from: turns[i + 1], to: turns[i + 2], only: turns[i + 3] === 1 };
    const rules = byNode.get(turns[i]);
    if (rules) rules.push(rule);
    else byNode.set(turns[i], [rule]);
  }
  return byNode;
}

/** Rests after each run of nodes or edges. */
export function* loadRoadGraph(file: StreetFile): Generator<void, RoadGraph> {
  if (file.v !== 1) throw new Error(`Unsupported road file version ${file.v}`);
  // A leftover number without its partner is dropped: five numbers make two nodes.
  const nodes = file.nodes.length >> 1;
  const edges = file.edges.length >> 2;
  const graph: RoadGraph = {
    lng: new Float64Array(nodes),
    lat: new Float64Array(nodes),
    edgeA: new Int32Array(edges),
    edgeB: new Int32Array(edges),
    flags: new Int32Array(edges),
    edgeName: new Int32Array(edges),
    length: new Float64Array(edges),
    classes: file.classes,
    names: file.names,
    adjacency: {},
    grid: new Map(),
    turns: readTurns(file.turns ?? []),
  };
  for (let node = 0; node < nodes; node += RUN) {
    placeNodes(graph, file.nodes, node);
    yield;
  }
  // Must follow the nodes: an edge's length is measured from the positions of its ends, which
  // would still be 0.
  for (let edge = 0; edge < edges; edge += RUN) {
    layEdges(graph, file.edges, edge);
    yield;
  }
  return graph;
}
