import { isSame, type DayEntry } from '../../trips/hours/dayEntries';
import type { StoredDay } from '../../trips/trips';
import type { Work } from '../plan';
import { firstHour, shorter, timed } from './dayItems';
import { limitsOf, notBefore } from './fitting';
import { inSameOrder } from './inSameOrder';

/** So many minutes less of all visits nobody minds where a meal comes a little sooner. */
const LESS = 45;

const lengthOf = (all: DayEntry[]) =>
  all.reduce((sum, { from, to }) => sum + (to ?? 0) - (from ?? 0), 0);

/**
 * The entries of a day about a meal at its hour, which was at another one or at another table: what came before it
 * still does, if need be for a little less time, and so does what came after it. Null where that can't be.
 */
export function aboutMeal(
  day: StoredDay,
  others: DayEntry[],
  meal: DayEntry,
  old: DayEntry,
  task: Work,
  mayBeShorter = true,
): DayEntry[] | null {
  const before = timed(others).filter(({ from }) => from! < old.from!);
  const options = {
    limits: notBefore(firstHour([...others, meal]), limitsOf(day, task.telling)),
    stays: (entry: DayEntry) => entry.from! > old.from!,
  };
  for (const less of mayBeShorter ? [[], before.slice(-1), before] : [[]]) {
    const entries = others.map((one) => (less.includes(one) ? shorter(one) : one));
    const order = inSameOrder(day, entries, meal, task, options);
    const now = before.map((one) => order?.find((entry) => isSame(entry, one)));
    const isBefore = now.every((one) => one && one.to! <= meal.from!);
    if (order && isBefore && lengthOf(before) - lengthOf(now as DayEntry[]) <= LESS) return order;
  }
  return null;
}
