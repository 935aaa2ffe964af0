import type { DayItem, Found, Visit } from './schedule.types';
import { visitAfter, type OpenDay } from './scheduleVisits';

/** The items that have an order among themselves, and each of the others alone. */
function linesOf(items: DayItem[]): number[][] {
  const lines = new Map<unknown, number[]>();
  for (const [index, item] of items.entries()) {
    const line = item.line ?? item;
    lines.set(line, [...(lines.get(line) ?? []), index]);
  }
  return [...lines.values()];
}

/** Some of the items in an order, and how many of each line they are. */
interface Begun extends Found {
  done: number[];
}

/** The day so far with one more visit, from whichever line. */
function* oneMore(day: OpenDay, lines: number[][], { last, cost, done }: Begun): Generator<Begun> {
  for (const [at, line] of lines.entries()) {
    const index = line[done[at]];
    if (index === undefined) continue;
    const more = done.with(at, done[at] + 1);
    for (let visit: Visit | null = visitAfter(day, last, index); visit; visit = visit.or)
      if (!visit.late) yield { last: visit, cost: cost + visit.cost, done: more };
  }
}

/** The cheapest way to put lines together to one. */
export function mergedLines(day: OpenDay): Found | null {
  const lines = linesOf(day.items);
  let all: Begun[] = [{ last: null, cost: 0, done: lines.map(() => 0) }];
  for (let count = 0; count < day.items.length; count += 1) {
    // From the same point on a day goes on in the same way, whatever it began with.
    const cheapest = new Map<string, Begun>();
    for (const begun of all)
      for (const next of oneMore(day, lines, begun)) {
        const { spot, from, to, eaten } = next.last!;
        const point = `${next.done} ${spot} ${from} ${to} ${eaten}`;
        if (next.cost < (cheapest.get(point)?.cost ?? Infinity)) cheapest.set(point, next);
      }
    all = [...cheapest.values()];
  }
  return all.reduce<Found | null>(
    (best, one) => (best && best.cost <= one.cost ? best : one),
    null,
  );
}
