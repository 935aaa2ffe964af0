import { entriesOf, isSame, isUnmoved, type DayEntry } from '../../trips/hours/dayEntries';
import type { StoredDay } from '../../trips/trips';
import { arrange } from './arrange';
import { mealOf } from './mealOf';
import { timed } from './dayItems';
import { withEntries } from './fitting';
import { canGo, isSet } from './whatStays';
import type { Work } from '../plan';

const WAY = 20;
/** So long nobody waits for lunch. */
const HUNGRY = 60;

/** The day with what stands behind a later lunch before it, where the morning would be empty for as long. */
export function withFullMorning(
  task: Work,
  old: StoredDay,
  day: StoredDay,
  /** So much later lunch may be for that. */
  later = 0,
): StoredDay {
  const entries = timed(entriesOf(day));
  const at = entries.findIndex((entry) => mealOf(entry) === 'lunch');
  const [before, lunch, next] = [entries[at - 1], entries[at], entries[at + 1]];
  if (!before || !lunch || !next?.stop || mealOf(next)) return day;
  const latest = lunch.from! + later - (next.to! - next.from!);
  if (isSet(next) || latest - before.to! < WAY) return day;
  // All others stay where they were before.
  const others = entriesOf(old).filter((one) => !isSame(one, next) && !isSame(one, lunch));
  const wanted = [
    { entry: next, begins: [before.to!, latest] },
    { entry: lunch, begins: [lunch.from!, lunch.from! + later] },
  ] as const;
  const order = arrange(old, others, [...wanted], task);
  const isStill = others.every((one) => order?.some((now) => isUnmoved(one, now)));
  return order && isStill ? withEntries(day, order, task.telling) : day;
}

const minutesSeen = (entries: DayEntry[]) =>
  entries.reduce(
    (sum, one) => sum + (one.from === null || mealOf(one) ? 0 : one.to! - one.from),
    0,
  );

/**
 * The day with another visit at the hour of its first one, which has moved behind lunch: nobody waits for lunch
 * while the others are cut short. Null where that leaves no more time for them.
 */
export function withOtherFirst(
  task: Work,
  day: StoredDay,
  old: DayEntry,
  moved: StoredDay,
  /** So many minutes more it has to be. */
  worth = 1,
): StoredDay | null {
  const now = timed(entriesOf(moved));
  const entry = now.find((one) => isSame(one, old));
  const isEmpty = !!now[0] && mealOf(now[0]) === 'lunch' && now[0].from! - old.from! >= HUNGRY;
  if (!entry || !isEmpty) return null;
  const others = entriesOf(day).filter((one) => !isSame(one, old));
  let [best, most] = [null as DayEntry[] | null, minutesSeen(now) + worth - 1];
  for (const first of others.filter((one) => canGo(one) && !isSet(one))) {
    const wanted = [
      { entry, begins: [entry.from!, entry.from!] },
      { entry: first, begins: [old.from!, old.from! + WAY] },
    ] as const;
    const left = others.filter((one) => one !== first);
    const order = arrange(day, left, [...wanted], task);
    if (order && minutesSeen(order) > most) [best, most] = [order, minutesSeen(order)];
  }
  return best && withEntries(day, best, task.telling);
}
