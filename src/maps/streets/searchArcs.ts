/*
 * Searches forwards for the fastest drive that obeys the rules for turns, with one state for each
 * directed way. A way that is reached records its seconds so far and the way before it, and the
 * heap orders them by that time plus the first search's bound on the rest. That bound ignores
 * turns, so it can't exceed what is really left, and the loop may stop once no entry can beat the
 * best finish.
 */
import { MinHeap } from './minHeap';
import type { WayLeft } from './search';
import type { SnapCandidate } from './snapCandidates';
import type { RoadGraph, RoadWays } from './street.types';
import { turnAllowed } from './turnAllowed';

const REACHED = 1;
const SETTLED = 2;
/** Ways between two chances to rest. */
const RUN = 2000;

/**
 * The fastest way that keeps to the rules for turns. It looks through ways rather than nodes, since
 * where a car may go depends on where it comes from.
 */
export function* searchArcs(
  { edgeA, edgeB, turns }: RoadGraph,
  { offsets, targets, edgeIds, seconds }: RoadWays,
  starts: SnapCandidate[],
  ends: SnapCandidate[],
  { atLeast }: WayLeft,
): Generator<void, { start: number; edges: number[] } | null> {
  const state = new Uint8Array(targets.length);
  const spent = new Float64Array(targets.length);
  const before = new Int32Array(targets.length);
  const heap = new MinHeap();
  // A way that improves is pushed again rather than moved, and its older entry is skipped when it
  // surfaces.
  const reach = (way: number, time: number, from: number) => {
    if (state[way] && time >= spent[way]) return;
    state[way] = REACHED;
    spent[way] = time;
    before[way] = from;
    heap.push(way, time + atLeast(targets[way]));
  };
  const sourceOf = (way: number) => edgeA[edgeIds[way]] + edgeB[edgeIds[way]] - targets[way];
  const penalties = new Map(ends.map(({ node, penalty }) => [node, penalty]));
  let best = Infinity;
  let last = -1;
  let start = -1;
  for (const { node, penalty } of starts) {
    const total = penalty + (penalties.get(node) ?? Infinity);
    // Where a start is also an end, not driving at all is an answer.
    if (total < best) [best, start] = [total, node];
    for (let way = offsets[node]; way < offsets[node + 1]; way++)
      reach(way, penalty + seconds[edgeIds[way]], -1);
  }
  for (let settled = 1; heap.size && heap.peekKey() < best; settled++) {
    if (settled % RUN === 0) yield;
    const way = heap.pop();
    if (state[way] === SETTLED) continue;
    state[way] = SETTLED;
    const from = sourceOf(way);
    const via = targets[way];
    // Nodes that aren't ends add Infinity and so can't finish the drive.
    const total = spent[way] + (penalties.get(via) ?? Infinity);
    if (total < best) [best, last] = [total, way];
    const isDeadEnd = offsets[via + 1] - offsets[via] === 1;
    const rules = turns.get(via);
    for (let exit = offsets[via]; exit < offsets[via + 1]; exit++)
      if (state[exit] !== SETTLED && turnAllowed(rules, isDeadEnd, from, targets[exit]))
        reach(exit, spent[way] + seconds[edgeIds[exit]], way);
  }
  // No way beat staying put: either a start is itself an end, or nothing joins them.
  if (last < 0) return start < 0 ? null : { start, edges: [] };
  const edges: number[] = [];
  // Runs back to the first way, whose -1 ends the loop and whose source becomes the start.
  for (; last >= 0; last = before[last]) {
    edges.push(edgeIds[last]);
    start = sourceOf(last);
  }
  return { start, edges: edges.reverse() };
}
