import { schedule } from '../../planner/days/schedule';
import type { DayFit, DayItem, DayLimits } from '../../planner/days/schedule.types';
import { isSame, type DayEntry } from '../../trips/hours/dayEntries';

/** What an order of a day costs beside the hours that change; null for one that isn't as it shall be. */
export type Wish = (order: DayEntry[]) => number | null;

/** What each thing costs that comes between two that were named together. */
const APART = 120;

/** One after the other, and next to it where that costs little; `isNext` with at most a meal between them. */
export const inTurn =
  (one: DayEntry, other: DayEntry, isNext = false): Wish =>
  (order) => {
    const [first, second] = [one, other].map((each) => order.findIndex((at) => isSame(at, each)));
    const between = order.slice(first! + 1, second);
    const isSo = first! < second! && !(isNext && between.some(({ meal }) => !meal));
    return isSo ? between.length * APART : null;
  };

/** All orders in which one thing is elsewhere. */
const withOneMoved = <T>(order: T[]): T[][] =>
  order.flatMap((item, from) =>
    [...order.keys()].flatMap((to) =>
      to === from || to === from - 1 ? [] : [order.toSpliced(from, 1).toSpliced(to, 0, item)],
    ),
  );

/** The cheapest day of a wished order in which no more than two things have changed their places. */
export function scheduleAs(
  items: DayItem<DayEntry>[],
  limits: DayLimits,
  wish: Wish,
): DayFit<DayEntry> | null {
  const once = [[...items.keys()], ...withOneMoved([...items.keys()])];
  const orders = new Map([...once, ...once.flatMap(withOneMoved)].map((one) => [one.join(), one]));
  let best: DayFit<DayEntry> | null = null;
  for (const order of orders.values()) {
    const own = order.map((index) => ({ ...items[index]!, line: 0 }));
    const extra = wish(own.map(({ what }) => what));
    const found = extra === null ? null : schedule(own, limits);
    const cost = (found?.cost ?? Infinity) + (extra ?? 0);
    if (found && cost < (best?.cost ?? Infinity)) best = { ...found, cost };
  }
  return best;
}
