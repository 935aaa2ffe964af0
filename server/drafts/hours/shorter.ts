import { windowFor } from '../../planner/guide/openHours';
import type { Meal } from '../../planner/days/dayTask.types';
import { entriesOf, entryAt, isSame, lasting, type DayEntry } from '../../trips/hours/dayEntries';
import type { StoredDay } from '../../trips/trips';
import { lunchAfter } from './addPlace';
import { mealOf } from './mealOf';
import { isAtSetHour, isDayTrip } from './whatStays';
import { withFullMorning } from './beforeLunch';
import { REST, waitForDinner } from './restBefore';
import { openOn, timed } from './dayItems';
import { withEntries } from './fitting';
import type { Work } from '../plan';

/** When a meal comes earlier that is late only for what stood before it, and by how much it has to be late. */
const usual: Record<Meal, number> = { lunch: 780, dinner: 1170 };
const LATE = 30;
/** So long nobody minds to wait for lunch, and so much later it may be for another sight before it. */
const [WAIT, LATER] = [60, 30];

/** The day with what stands behind an entry up to so many minutes earlier, until the next meal that is in time. */
function withNextSooner(
  { telling }: Work,
  day: StoredDay,
  entry: DayEntry,
  minutes: number,
): StoredDay {
  const [openFor, all] = [openOn(day, telling), timed(entriesOf(day))];
  const at = all.findIndex((one) => isSame(one, entry));
  const mostOf = (one: DayEntry): number => {
    if (isAtSetHour(one)) return 0;
    const meal = mealOf(one);
    const late = meal ? one.from! - usual[meal] : Infinity;
    const open = windowFor(openFor(one), one.from!, one.to!);
    return late < LATE || !open ? 0 : Math.min(late, one.from! - open[0]);
  };
  const rest = Math.max(0, REST - waitForDinner(all));
  let by = minutes;
  const sooner = all.slice(at + 1).map((one) => {
    by = Math.max(0, Math.min(by, mostOf(one)));
    const sooner = by ? entryAt(one, one.from! - by, one.to! - by) : one;
    // Nobody has lunch sooner for an empty afternoon.
    if (mealOf(one) === 'lunch') by = Math.min(by, rest);
    return sooner;
  });
  const now = (one: DayEntry) => sooner.find((other) => isSame(other, one)) ?? one;
  return withEntries(day, entriesOf(day).map(now), telling);
}

/** The day with the next sight before lunch, where there is time for it now, and all behind it sooner. */
function withoutWait(task: Work, day: StoredDay, entry: DayEntry): StoredDay {
  const before = timed(entriesOf(day));
  const at = before.findIndex((one) => mealOf(one) === 'lunch');
  const [last, lunch, moved, next] = [before[at - 1], before[at], before[at + 1], before[at + 2]];
  if (!last || !lunch || entry.from! > last.from! || lunch.from! - last.to! < WAIT) return day;
  // Nobody has minded the wait that there was before.
  const was = isSame(last, entry) ? entry.to! : last.to!;
  if (lunch.from! - was >= WAIT) return day;
  const full = withFullMorning(task, day, day, LATER);
  if (full === day || !moved || !next || mealOf(next)) return full;
  const now = timed(entriesOf(full)).find((one) => isSame(one, lunch))!;
  const by = next.from! - moved.from! - (now.from! - lunch.from!);
  return withNextSooner(task, full, now, by);
}

/** The day with less time for an entry. What follows comes sooner, so that the free time is before a meal. */
export function withShorter(
  task: Work,
  day: StoredDay,
  entry: DayEntry,
  minutes: number,
): StoredDay {
  const own = lasting(entry, minutes);
  const isFed = entriesOf(day).some((one) => mealOf(one) === 'lunch');
  const lunch = isDayTrip(entry) && !isFed ? lunchAfter(own.to!) : [];
  const entries = entriesOf(day).flatMap((one) => (isSame(one, entry) ? [own, ...lunch] : one));
  const shorter = withEntries(day, entries, task.telling);
  const last = lunch[0] ?? own;
  const sooner = withNextSooner(task, shorter, last, entry.to! - last.to!);
  return withoutWait(task, sooner, entry);
}
