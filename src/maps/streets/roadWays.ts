/*
 * Works out, for cars or walkers, which ways leave each node and how long each edge takes. Counts
 * per node, running sums and a fill pack the ways into flat arrays, and the result is kept on the
 * graph for later routes. The generators yield every 20,000 edges, so that whoever drives them can
 * pause in between.
 */
import type { RoadAdjacency, RoadGraph, RoadMode, RoadWays } from './street.types';

export const WALK_SPEED_MS = 1.35;

const OTHER_KMH = 25;
const KMH = new Map([
  ['motorway', 90],
  ['trunk', 70],
  ['primary', 45],
  ['secondary', 40],
  ['tertiary', 35],
  ['minor', 28],
  ['service', 12],
  ['track', 15],
]);

/** The flags of an edge that let people travel from A to B, and back. */
const OPEN: Record<RoadMode, [there: number, back: number]> = { car: [1, 2], foot: [4, 4] };

/** Edges between two chances to rest. */
const RUN = 20_000;

/** Sorts the ways by the node that they leave. */
function* sortWays(
  { lng, edgeA, edgeB, flags }: RoadGraph,
  there: number,
  back: number,
): Generator<void, RoadAdjacency> {
  const offsets = new Int32Array(lng.length + 1);
  for (let edge = 0; edge < flags.length; edge++) {
    if (edge % RUN === 0) yield;
    if (flags[edge] & there) offsets[edgeA[edge] + 1]++;
    if (flags[edge] & back) offsets[edgeB[edge] + 1]++;
  }
  // With edge 0–1 open both ways and 1–2 only forwards, the counts 0, 1, 2, 0 add up to 0, 1, 3,
  // 3: node 1 owns places 1 and 2, node 2 none.
  for (let node = 0; node < lng.length; node++) offsets[node + 1] += offsets[node];
  // Filling moves these copies on, while the offsets keep marking where each node begins.
  const free = offsets.slice();
  const targets = new Int32Array(offsets[lng.length]);
  const edgeIds = new Int32Array(offsets[lng.length]);
  for (let edge = 0; edge < flags.length; edge++) {
    if (edge % RUN === 0) yield;
    if (flags[edge] & there) {
      const way = free[edgeA[edge]]++;
      targets[way] = edgeB[edge];
      edgeIds[way] = edge;
    }
    if (flags[edge] & back) {
      const way = free[edgeB[edge]]++;
      targets[way] = edgeA[edge];
      edgeIds[way] = edge;
    }
  }
  return { offsets, targets, edgeIds };
}

function* findWays(graph: RoadGraph, mode: RoadMode): Generator<void, RoadWays> {
  const { classes, flags, length } = graph;
  const [there, back] = OPEN[mode];
  const speeds = classes.map((name) =>
    mode === 'car' ? (KMH.get(name) ?? OTHER_KMH) / 3.6 : WALK_SPEED_MS,
  );
  const otherSpeed = mode === 'car' ? OTHER_KMH / 3.6 : WALK_SPEED_MS;
  const seconds = new Float64Array(flags.length);
  let topSpeed = 0;
  for (let edge = 0; edge < flags.length; edge++) {
    if (edge % RUN === 0) yield;
    const speed = speeds[flags[edge] >> 3] ?? otherSpeed;
    seconds[edge] = length[edge] / speed;
    // The search divides straight distances by this speed, so a lower one could overstate the time
    // that is left.
    if (speed > topSpeed && flags[edge] & (there | back)) topSpeed = speed;
  }
  const ways = yield* sortWays(graph, there, back);
  // Swapped flags list each way under its end. Walkers have one flag for both directions, so the
  // same arrays serve twice.
  return {
    ...ways,
    back: there === back ? ways : yield* sortWays(graph, back, there),
    seconds,
    topSpeed,
  };
}

/** The ways of a mode, worked out once for each street graph. */
export function* waysOf(graph: RoadGraph, mode: RoadMode): Generator<void, RoadWays> {
  return (graph.adjacency[mode] ??= yield* findWays(graph, mode));
}
