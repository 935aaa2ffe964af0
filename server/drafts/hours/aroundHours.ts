import { note } from '../../planner/days/stayEntries';
import type { Window } from '../../planner/guide/openHours';
import { entriesOf, entryAt, isSame, type DayEntry } from '../../trips/hours/dayEntries';
import { windowsOf } from '../../trips/hours/fitDay';
import { frameIn } from '../../trips/hours/stopEntries';
import type { StoredDay } from '../../trips/trips';
import type { Work } from '../plan';
import { arrange, inSteps, mealOf } from './arrange';
import { askedWindows } from './askedHours';
import { limitsOf } from './fitting';
import { inSameOrder } from './inSameOrder';
import { canGo, mayBeShorter } from './leastLeftOut';
import { wholeVisits } from './wholeVisits';

/** So much of a visit is enough, and so much worse it is to see less of it than to see it at another hour. */
const [MOST_OF_IT, MISSED] = [0.8, 8];
/** So much a meal may shift for hours that are kept free, and what each minute costs at which nobody eats. */
const [HUNGRY, STARVING] = [180, 10];
const tables = { lunch: [690, 870], dinner: [1080, 1290] } as const;

const oddness = ({ meal, from }: DayEntry, old: DayEntry) => {
  const [first, last] = meal ? tables[meal] : [0, Infinity];
  return Math.max(0, Math.min(first, old.from!) - from!, from! - Math.max(last, old.from!));
};

/** What it costs that one thing comes after another that it stood before, and each minute of a meal. */
const [TURNED, EATEN] = [60, 2];

/** How much a day has changed, in minutes: other hours, less of a visit, another order, a later end. */
export function changeOf(before: DayEntry[], after: DayEntry[]): number {
  const endOf = (all: DayEntry[]) => Math.max(0, ...all.flatMap(({ to }) => to ?? []));
  const pairs = before.flatMap((old) => {
    const now = after.find((one) => isSame(one, old) || (one.meal && one.meal === old.meal));
    return now?.from != null && old.from !== null ? [{ old, now }] : [];
  });
  const changes = pairs.map(({ old, now }) => {
    const less = Math.max(0, old.to! - old.from! - (now.to! - now.from!));
    const turned = pairs.filter(
      (other) => other.old.from! < old.from! && other.now.from! > now.from!,
    );
    return (
      Math.abs(now.from! - old.from!) * (old.meal ? EATEN : 1) +
      less * MISSED +
      turned.length * TURNED +
      oddness(now, old) * STARVING
    );
  });
  return changes.reduce((sum, one) => sum + one, Math.max(0, endOf(after) - endOf(before)));
}

export const shorter = (one: DayEntry) =>
  one.from !== null && mayBeShorter(one)
    ? entryAt(one, one.from, one.from + inSteps(MOST_OF_IT * (one.to! - one.from)))
    : one;

/** So much of a visit is enough where all others stay as they are for that. */
const ENOUGH = 0.6;

/** So much earlier one gets up for a day out of town, and for nothing else. */
const EARLIER = 30;

/**
 * The entries of a day with nothing between two hours, and otherwise as they were as far as that can be. Nothing
 * is left out: null when they have no room about them.
 */
export function aroundHours(
  task: Work,
  day: StoredDay,
  entries: DayEntry[],
  free: Readonly<Window>,
): DayEntry[] | null {
  const began = Math.min(...entriesOf(day).flatMap((one) => one.from ?? []));
  const from = (begins: number) => around(task, day, entries, free, begins);
  const isOut = entries.some((one) => !!one.stop && !mealOf(one) && !canGo(one));
  return from(began) ?? (isOut && free[0] > began ? from(began - EARLIER) : null);
}

function around(
  task: Work,
  day: StoredDay,
  entries: DayEntry[],
  [from, to]: Readonly<Window>,
  begins: number,
): DayEntry[] | null {
  const { start, end } = limitsOf(day, task.telling);
  const usual = { start: Math.max(start, begins), end };
  const [isFirst, isLast] = [from <= usual.start, to >= usual.end];
  const limits = {
    start: isFirst ? Math.max(usual.start, to) : usual.start,
    end: isLast ? Math.min(usual.end, from) : usual.end,
  };
  const pause: DayEntry | null = isFirst || isLast ? null : { ...note(), from, to };
  const frame = frameIn(day.record.date, task.telling.month);
  const hoursFor = askedWindows(day);
  const inOrder = (all: DayEntry[]) => {
    const order = inSameOrder(day, all, pause, task, {
      earliest: limits.start,
      latest: limits.end,
      hungry: HUNGRY,
    });
    return order && wholeVisits(order, entries, (one) => hoursFor(one, windowsOf(one, frame)));
  };
  const wanted = pause ? [{ entry: pause, begins: [from, from] as const }] : [];
  /** A meal that stood there is had before or after, while people eat. */
  const withMeals = (by: 'before' | 'after') =>
    entries.map((one) => {
      if (!one.meal || one.from === null || one.from >= to || one.to! <= from) return one;
      const hour = by === 'before' ? from - (one.to! - one.from) : to;
      const [first, last] = tables[one.meal];
      return first <= hour && hour <= last ? entryAt(one, hour, hour + one.to! - one.from) : one;
    });
  /** What has begun by then ends sooner. */
  const cut = entries.map((one) => {
    const isCut = one.from !== null && one.to! > from && mayBeShorter(one);
    return isCut && from - one.from! >= ENOUGH * (one.to! - one.from!)
      ? entryAt(one, one.from!, from)
      : one;
  });
  const arranged = (all: DayEntry[]) => arrange(day, all, wanted, task, limits);
  const ways = [
    inOrder(entries),
    inOrder(entries.map(shorter)),
    inOrder(cut),
    arranged(entries),
    isFirst ? null : arranged(withMeals('before')),
    isLast ? null : arranged(withMeals('after')),
  ];
  return (
    ways
      .flatMap((way) => (way ? [way.filter((one) => one !== pause)] : []))
      .map((way) => ({ way, change: changeOf(entries, way) }))
      .sort((one, other) => one.change - other.change)[0]?.way ?? null
  );
}
