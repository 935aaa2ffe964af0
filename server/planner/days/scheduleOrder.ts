import type { Found, Visit } from './schedule.types';
import { visitAfter, type OpenDay } from './scheduleVisits';

/** Enough for every order of eight visits, of which a planned day has fewer. */
const MOST_STEPS = 40_000;

/** The cheapest of all orders, if there is one; `isSure` when there was time to try them all. */
export function bestOrder(day: OpenDay): { found: Found | null; isSure: boolean } {
  const { items, latest, start, end, began } = day;
  const least = items.map((item) => item.least ?? item.minutes);
  const used = items.map(() => false);
  let found: Found | null = null;
  let steps = 0;

  const step = (before: Visit | null, left: number, minutes: number, cost: number) => {
    if (found && cost >= found.cost) return;
    if (!left) {
      found = { last: before, cost };
      return;
    }
    const time = before ? before.to : start;
    if (time + minutes > end) return;
    if (latest.some((last, index) => last < time && !used[index])) return;
    // Of equal orders of a known day the one wins in which more comes after the same as so far.
    const first = before && began !== undefined ? before.index + 1 : 0;
    for (let turn = 0; turn < items.length; turn += 1) {
      const index = (first + turn) % items.length;
      if (used[index]) continue;
      steps += 1;
      if (steps > MOST_STEPS) return;
      used[index] = true;
      for (let visit: Visit | null = visitAfter(day, before, index); visit; visit = visit.or)
        if (!visit.late) step(visit, left - 1, minutes - least[index], cost + visit.cost);
      used[index] = false;
    }
  };
  const minutes = least.reduce((sum, each) => sum + each, 0);
  step(null, items.length, minutes, 0);
  return { found, isSure: steps <= MOST_STEPS };
}
