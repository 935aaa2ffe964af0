import type { TripStop } from '../../../src/records/trip';
import { areUnmoved, entriesOf, isSame, type DayEntry } from '../../trips/hours/dayEntries';
import type { StoredDay } from '../../trips/trips';
import { firstHour, tables } from './dayItems';
import { mealOf } from './mealOf';

/** What each minute costs that a meal shifts, a visit is shorter, or the day begins earlier, */
const [HUNGRY, CUT, UP] = [2, 7, 2];
/** and at which one eats when nobody does. */
const STARVING = 10;
/** Two that have changed their order, and one that has left the day. */
const [TURNED, GONE] = [60, 240];

/** How far a meal has moved away from when people eat. */
function oddness({ meal, from }: DayEntry, old: DayEntry): number {
  if (!meal) return 0;
  const [first, last] = tables[meal];
  return Math.max(0, Math.min(first, old.from!) - from!, from! - Math.max(last, old.from!));
}

/**
 * How much a traveller notices of what others do on a day for something that was asked for, in minutes. Of all
 * ways that do what was asked, the one is best of which they notice least.
 */
export function noticed(
  before: DayEntry[],
  after: DayEntry[],
  /** What is asked for may be at any hour, and is as long as it was. */
  asked: DayEntry[] = [],
): number {
  const timed = before.filter(({ from }) => from !== null);
  const inBoth = (all: DayEntry[]) =>
    all.flatMap((old) => {
      const now = after.find((one) => isSame(one, old));
      return now?.from == null ? [] : [{ old, now }];
    });
  const pairs = inBoth(timed);
  let cost = (timed.length - pairs.length) * GONE;
  for (const { old, now } of [...pairs, ...inBoth(asked)])
    cost += CUT * Math.max(0, old.to! - old.from! - (now.to! - now.from!));
  for (const [at, { old, now }] of pairs.entries()) {
    cost += Math.abs(now.from! - old.from!) * (old.meal ? HUNGRY : 1);
    cost += oddness(now, old) * STARVING;
    for (const other of pairs.slice(at + 1))
      if (old.from! < other.old.from! !== now.from! < other.now.from!) cost += TURNED;
  }
  return cost + UP * Math.max(0, firstHour(timed) - firstHour(after));
}

/** So many minutes less there are for what is seen on a day. */
export const minutesCut = (before: DayEntry[], after: DayEntry[]): number =>
  before.reduce((sum, old) => {
    const now = mealOf(old) ? null : after.find((one) => isSame(one, old));
    const less = now?.from == null ? 0 : old.to! - old.from! - (now.to! - now.from);
    return sum + Math.max(0, less);
  }, 0);

/** Of some ways to change a day the one that is noticed least, if there is any. */
export const leastNoticed = (
  before: DayEntry[],
  ways: (DayEntry[] | null)[],
  /** What else is against it. */
  more: (way: DayEntry[]) => number = () => 0,
): DayEntry[] | null =>
  ways
    .flatMap((way) => (way ? [{ way, change: noticed(before, way) + more(way) }] : []))
    .sort((one, other) => one.change - other.change)[0]?.way ?? null;

/** What it costs that another day has changed. */
const A_DAY = 60;

/** The same for all days of a plan, but for a stop that shall be elsewhere. */
export const noticedOn = (before: StoredDay[], after: StoredDay[], asked?: TripStop): number =>
  before.reduce((sum, day, at) => {
    const [old, now] = [day, after[at]!].map((one) =>
      entriesOf(one).filter(({ stop }) => !asked || stop?.stop_key !== asked.stop_key),
    );
    return areUnmoved(old!, now!) ? sum : sum + A_DAY + noticed(old!, now!);
  }, 0);
