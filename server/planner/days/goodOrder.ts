import type { Found, Visit } from './schedule.types';
import { inTurn, visitAfter, type OpenDay } from './scheduleVisits';

interface Order extends Found {
  late: number;
}

/** Visits that are tried; a fraction of a second's work. */
const MOST_VISITS = 60_000;
/** Visits that are moved together. */
const LONGEST_PIECE = 3;

const isBetter = (one: Order, other: Order) =>
  one.late < other.late || (one.late === other.late && one.cost < other.cost - 1e-6);

/** Always on to what costs least, unless something else would close meanwhile. */
function nearestNext(day: OpenDay): number[] {
  const { latest } = day;
  let left = [...latest.keys()].sort((a, b) => latest[a] - latest[b]);
  const order: number[] = [];
  let before: Visit | null = null;
  while (left.length) {
    const [first, second] = left;
    let next: Visit | null = null;
    for (const index of left) {
      const visit = visitAfter(day, before, index);
      const closing = index === first ? second : first;
      const isInTime = !visit.late && (closing === undefined || visit.to <= latest[closing]);
      if (isInTime && (!next || visit.cost < next.cost)) next = visit;
    }
    before = next ?? visitAfter(day, before, first);
    const { index } = before;
    order.push(index);
    left = left.filter((other) => other !== index);
  }
  return order;
}

/** The order with a few visits from one place on moved elsewhere, or some of them the other way round. */
function* changesAt(from: number, order: number[]): Generator<number[]> {
  for (let count = 1; count <= LONGEST_PIECE && from + count <= order.length; count += 1) {
    const piece = order.slice(from, from + count);
    const rest = order.toSpliced(from, count);
    for (let to = 0; to <= rest.length; to += 1)
      if (to !== from) yield rest.toSpliced(to, 0, ...piece);
  }
  for (let to = from + 2; to <= order.length; to += 1)
    yield [...order.slice(0, from), ...order.slice(from, to).reverse(), ...order.slice(to)];
}

/** A good order of many visits, after an amount of work that doesn't grow with them; null when some are always late. */
export function goodOrder(day: OpenDay): Found | null {
  let visits = 0;
  const along = (indexes: number[], best?: Order): Order | null => {
    const all: Order = { last: null, cost: 0, late: 0 };
    for (const index of indexes) {
      const visit = visitAfter(day, all.last, index);
      visits += 1;
      all.last = visit;
      all.cost += visit.cost;
      all.late += visit.late;
      if (best && !isBetter(all, best)) return null;
    }
    return all;
  };
  const improved = (first: number[]): Order => {
    let best = along(first)!;
    const end = visits + MOST_VISITS / 2;
    for (let at = 0, tried = 0; tried < first.length && visits < end; at += 1, tried += 1) {
      const order = inTurn(best.last).map(({ index }) => index);
      for (const change of changesAt(at % first.length, order)) {
        const other = along(change, best);
        if (!other) continue;
        best = other;
        tried = -1;
      }
    }
    return best;
  };
  const [near, given] = [nearestNext(day), [...day.items.keys()]].map(improved);
  const best = isBetter(given, near) ? given : near;
  return best.late > 0 ? null : best;
}
