/*
 * Finds a route in up to two searches and turns it into a path, totals and steps. Both points are
 * snapped to nearby nodes, and a first search ignores the rules for turns. Only a car whose way
 * breaks a rule needs the second search, which takes the first result as its estimate. The totals
 * leave out the stretches between the points and the streets.
 */
import { inSlices } from '@/core/tools/inSlices';
import type { Position } from '@/trips/facts/position';

import { roadSteps } from './roadSteps';
import { waysOf } from './roadWays';
import { search, type WayLeft } from './search';
import { searchArcs } from './searchArcs';
import { snapCandidates } from './snapCandidates';
import type { RoadGraph, RoadMode, RoadRoute } from './street.types';
import { turnAllowed } from './turnAllowed';

/** The nodes that edges lead through. */
function nodesAlong({ edgeA, edgeB }: RoadGraph, start: number, edges: number[]): number[] {
  const nodes = [start];
  // Both ends less the node just left give the other one: on edge 1–3 from node 1, 1 + 3 - 1 is 3.
  for (const edge of edges) nodes.push((start = edgeA[edge] + edgeB[edge] - start));
  return nodes;
}

function follow({ start, next, nextEdge }: WayLeft): number[] {
  const edges: number[] = [];
  for (let node = start; next[node] >= 0; node = next[node]) edges.push(nextEdge[node]);
  return edges;
}

function* findRoute(
  graph: RoadGraph,
  from: Position,
  to: Position,
  mode: RoadMode,
  preferAlternateNames = false,
): Generator<void, RoadRoute | null> {
  const ways = yield* waysOf(graph, mode);
  const starts = snapCandidates(graph, from, ways);
  const ends = snapCandidates(graph, to, ways);
  if (!starts.length || !ends.length) return null;
  const left = yield* search(graph, ways, from, starts, ends);
  if (left.start < 0) return null;
  let edges = follow(left);
  let nodes = nodesAlong(graph, left.start, edges);
  // After the slice, place i holds node i + 2, so each check sees three nodes in a row. A route of
  // one edge has nothing to check.
  const keepsRules = nodes
    .slice(2)
    .every((to, i) => turnAllowed(graph.turns.get(nodes[i + 1]), false, nodes[i], to));
  // A way that breaks no rule is already the fastest, since rules can only take ways away.
  if (mode === 'car' && !keepsRules) {
    const found = yield* searchArcs(graph, ways, starts, ends, left);
    if (!found) return null;
    edges = found.edges;
    nodes = nodesAlong(graph, found.start, edges);
  }
  const path = nodes.map((node) => ({ latitude: graph.lat[node], longitude: graph.lng[node] }));
  const sum = (values: Float64Array) => edges.reduce((total, edge) => total + values[edge], 0);
  return {
    path,
    distance: sum(graph.length),
    duration: sum(ways.seconds),
    steps: roadSteps(graph, ways.seconds, edges, path, preferAlternateNames),
  };
}

/** The fastest way on the streets between two points, or null when none joins them. */
export const routeOnRoadGraph = (
  ...asked: Parameters<typeof findRoute>
): Promise<RoadRoute | null> => inSlices(findRoute(...asked));
