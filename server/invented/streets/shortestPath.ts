/**
 * Searches a graph for the cheapest way by always going on from the waiting node whose cost so far
 * plus guessed rest is lowest. The queue is a binary heap in an array; the search notes for each
 * node its lowest cost and the way it was reached by, then walks those notes back from the goal.
 * The graph itself comes from `waysFrom`, and costs must not be negative.
 */
export interface Way<T> {
  to: number;
  cost: number;
  by: T;
}

/** A heap of waiting nodes, the most promising first. */
class Queue {
  private readonly items: [number, number][] = [];

  get size(): number {
    return this.items.length;
  }

  push(node: number, rank: number): void {
    const { items } = this;
    let at = items.push([node, rank]) - 1;
    while (at > 0) {
      // The children of 1 are 3 and 4, and both lead back to 1.
      const above = (at - 1) >> 1;
      if (items[above][1] <= items[at][1]) break;
      [items[above], items[at]] = [items[at], items[above]];
      at = above;
    }
  }

  /**
   * Needs a queue that isn't empty. The last item takes the free top and sinks below smaller
   * children.
   */
  pop(): number {
    const { items } = this;
    const first = items[0][0];
    const last = items.pop()!;
    if (items.length > 0) {
      items[0] = last;
      for (let at = 0; ;) {
        let least = at;
        for (const child of [2 * at + 1, 2 * at + 2]) {
          if (child < items.length && items[child][1] < items[least][1]) least = child;
        }
        if (least === at) break;
        [items[least], items[at]] = [items[at], items[least]];
        at = least;
      }
    }
    return first;
  }
}

/**
 * The cheapest way from one node to another, as the ways taken in order; null when there is none.
 * `guess` must never say more than what the rest of the way costs.
 */
export function shortestPath<T>(
  from: number,
  to: number,
  waysFrom: (node: number) => Iterable<Way<T>>,
  guess: (node: number) => number,
  mostNodes = 60_000,
): Way<T>[] | null {
  const costs = new Map([[from, 0]]);
  const arrivals = new Map<number, { from: number; way: Way<T> }>();
  const done = new Set<number>();
  const queue = new Queue();
  queue.push(from, guess(from));
  while (queue.size > 0 && done.size < mostNodes) {
    const node = queue.pop();
    if (node === to) break;
    // A cheaper way pushes a node again instead of moving it, so older copies still come out and
    // are skipped.
    if (done.has(node)) continue;
    done.add(node);
    for (const way of waysFrom(node)) {
      const cost = costs.get(node)! + way.cost;
      // Equal costs keep the first way. Nothing beats the 0 of `from`, so the walk back ends
      // there.
      if (cost >= (costs.get(way.to) ?? Infinity)) continue;
      costs.set(way.to, cost);
      arrivals.set(way.to, { from: node, way });
      queue.push(way.to, cost + guess(way.to));
    }
  }
  if (from !== to && !arrivals.has(to)) return null;
  const path: Way<T>[] = [];
  for (let node = to; node !== from;) {
    const arrival = arrivals.get(node)!;
    path.unshift(arrival.way);
    node = arrival.from;
  }
  return path;
}
