import { compareCosts, evaluateOrder, type OrderCost, visitStop } from './evaluateOrder';
import type { RouteModel } from './routeModel';

const KEPT = 3;
/** Of a leg that doesn't exist. Finite, since such costs are added and taken away again. */
const NEVER = 1e9;

interface Found {
  order: number[];
  cost: OrderCost;
}

/** From each stop to the nearest that is left, in turn. Null when that ends where nobody can go on. */
function nearestNeighbor({ stops, legs }: RouteModel): number[] | null {
  const order = [0];
  for (let position = 1; position < stops.length; position++) {
    const from = order[position - 1];
    const free = stops.flatMap((stop, i) => (stop.isFixed || order.includes(i) ? [] : i));
    const next = (stops[position].isFixed ? [position] : free)
      .filter((to) => !legs[from][to].isForbidden)
      .sort((a, b) => legs[from][a].seconds - legs[from][b].seconds)[0];
    if (next === undefined) return null;
    order.push(next);
  }
  return order;
}

/** The best three orders, the best first. Looks at all of them, and leaves early what can't win. */
export function solveExact(model: RouteModel): number[][] {
  const { stops, legs } = model;
  const end = stops.length - 1;
  const all = stops.map((_, i) => i);
  const cheapest = (seconds: { seconds: number; isForbidden: boolean }[]) =>
    Math.min(NEVER, ...seconds.filter((leg) => !leg.isForbidden).map((leg) => leg.seconds));
  const leastOut = all.map((i) => cheapest(legs[i].filter((_, to) => to !== i && to !== 0)));
  const leastIn = all.map((i) =>
    cheapest(legs.flatMap((row, from) => (from === i || from === end ? [] : row[i]))),
  );
  const nearest = all.map((i) =>
    [...all].sort((a, b) => legs[i][a].seconds - legs[i][b].seconds || a - b),
  );
  const deadlines = stops.map(({ entries }) =>
    entries ? Math.max(-1, ...entries.map(([, last]) => last)) : Infinity,
  );

  const found: Found[] = [];
  function offer(order: number[], cost: OrderCost): void {
    const rank = found.filter((other) => compareCosts(other.cost, cost) <= 0).length;
    const isKnown = found.some((other) => other.order.every((stop, i) => stop === order[i]));
    if (rank === KEPT || isKnown) return;
    found.splice(rank, 0, { order: [...order], cost });
    found.length = Math.min(found.length, KEPT);
  }
  for (const order of [all, nearestNeighbor(model)]) {
    const cost = order && evaluateOrder(model, order);
    if (cost?.noRoute === 0) offer(order!, cost);
  }

  const path = [0];
  const isVisited = all.map((i) => i === 0);

  /** No order that goes on from here can cost less. */
  function leastCost(at: number, time: number, cost: OrderCost, ahead: number): OrderCost {
    const late = all.filter((i) => !isVisited[i] && time + leastIn[i] > deadlines[i]).length;
    const travel = cost.travel + leastOut[at] + ahead;
    return { ...cost, alerts: cost.alerts + late, travel };
  }

  /** `ahead` is the least travel out of all stops that are still to come. */
  function search(time: number, cost: OrderCost, ahead: number): void {
    const at = path[path.length - 1];
    if (path.length > end) return offer(path, cost);
    const worst = found[KEPT - 1];
    if (worst && compareCosts(leastCost(at, time, cost, ahead), worst.cost) >= 0) return;
    const position = path.length;
    const next = stops[position].isFixed
      ? [position]
      : nearest[at].filter((i) => !isVisited[i] && !stops[i].isFixed);
    for (const to of next) {
      const leg = legs[at][to];
      if (leg.isForbidden) continue;
      const arrival = time + leg.seconds;
      const { begins, isLate } = visitStop(stops[to], arrival);
      const sum = {
        noRoute: 0,
        alerts: cost.alerts + (isLate ? 1 : 0),
        travel: cost.travel + leg.seconds,
        wait: cost.wait + begins - arrival,
      };
      path.push(to);
      isVisited[to] = true;
      search(begins + stops[to].visitSeconds, sum, to === end ? 0 : ahead - leastOut[to]);
      isVisited[to] = false;
      path.pop();
    }
  }
  const inner = leastOut.slice(1, end).reduce((sum, seconds) => sum + seconds, 0);
  const start = model.startSeconds + stops[0].visitSeconds;
  search(start, { noRoute: 0, alerts: 0, travel: 0, wait: 0 }, inner);
  return found.map(({ order }) => order);
}
