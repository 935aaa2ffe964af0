import { haversine } from '@/trips/facts/haversine';
import type { Position } from '@/trips/facts/position';

import { MinHeap } from './minHeap';
import type { SnapCandidate } from './snapCandidates';
import type { RoadGraph, RoadWays } from './street.types';

const REACHED = 1;
const SETTLED = 2;
/** Nodes between two chances to rest. */
const RUN = 2000;

/** What is left of the way from each node to the destination, as far as it had to be known. */
export interface WayLeft {
  /** Where the fastest way starts, -1 when there is none. */
  start: number;
  next: Int32Array;
  nextEdge: Int32Array;
  /** At least that many seconds are left from a node. */
  atLeast: (node: number) => number;
}

/**
 * Looks for the fastest way from the destination backwards, without regard to turns: so it serves
 * walkers as it is, and tells the search for cars where to look.
 */
export function* search(
  { lat, lng }: RoadGraph,
  { back, seconds, topSpeed }: RoadWays,
  from: Position,
  starts: SnapCandidate[],
  ends: SnapCandidate[],
): Generator<void, WayLeft> {
  const { offsets, targets, edgeIds } = back;
  const state = new Uint8Array(lat.length);
  const left = new Float64Array(lat.length);
  const before = new Float64Array(lat.length);
  const next = new Int32Array(lat.length);
  const nextEdge = new Int32Array(lat.length);
  const heap = new MinHeap();
  const fromStart = (node: number) =>
    haversine(from.latitude, from.longitude, lat[node], lng[node]) / topSpeed;
  for (const { node, penalty } of ends) {
    state[node] = REACHED;
    left[node] = penalty;
    next[node] = -1;
    before[node] = fromStart(node);
    heap.push(node, penalty + before[node]);
  }
  const penalties = new Map(starts.map(({ node, penalty }) => [node, penalty]));
  let best = Infinity;
  let start = -1;
  for (let settled = 1; heap.size && heap.peekKey() < best; settled++) {
    if (settled % RUN === 0) yield;
    const node = heap.pop();
    if (state[node] === SETTLED) continue;
    state[node] = SETTLED;
    const total = left[node] + (penalties.get(node) ?? Infinity);
    if (total < best) [best, start] = [total, node];
    for (let way = offsets[node]; way < offsets[node + 1]; way++) {
      const source = targets[way];
      if (state[source] === SETTLED) continue;
      const time = left[node] + seconds[edgeIds[way]];
      if (state[source] === REACHED) {
        if (time >= left[source]) continue;
      } else {
        state[source] = REACHED;
        before[source] = fromStart(source);
      }
      left[source] = time;
      next[source] = node;
      nextEdge[source] = edgeIds[way];
      heap.push(source, time + before[source]);
    }
  }
  const atLeast = (node: number) =>
    state[node] === SETTLED
      ? left[node]
      : best - (state[node] === REACHED ? before[node] : fromStart(node));
  return { start, next, nextEdge, atLeast };
}
