import { entriesOf, rowOf, type DayEntry } from '../../trips/hours/dayEntries';
import type { StoredDay } from '../../trips/trips';
import { stopsOf } from '../draftDays';
import { closedOn, hasMealsOf, reordered } from '../hours/fitting';
import { visitsOf, type Outcome, type Work } from '../plan';

/** The same stop, or the same meal at the same table. */
const isSame = (one: DayEntry, other: DayEntry) =>
  one.meal === other.meal && (one.stop && rowOf(one.stop)) === (other.stop && rowOf(other.stop));

function isInOrder(day: StoredDay, wanted: DayEntry[]): boolean {
  const entries = entriesOf(day);
  const places = wanted.map((one) => entries.findIndex((entry) => isSame(one, entry)));
  return places.every((place, index) => place > (places[index - 1] ?? -1));
}

/** The day with one stop elsewhere, or in the place of another, as near as all are in order and open. */
function withMoved(task: Work, day: StoredDay, { stop }: DayEntry, wanted: DayEntry[]) {
  const visits = visitsOf(day);
  const from = visits.findIndex((one) => stop && rowOf(one) === rowOf(stop));
  const moving = visits[from];
  if (!moving) return null;
  const places = [...visits.keys()].sort((a, b) => Math.abs(a - from) - Math.abs(b - from));
  const orders = places.flatMap((to) => [
    visits.toSpliced(from, 1).toSpliced(to, 0, moving),
    visits.with(from, visits[to]!).with(to, moving),
  ]);
  for (const order of orders) {
    const left = [...order];
    const stops = stopsOf(day).map((one) => (visits.includes(one) ? left.shift()! : one));
    const moved = reordered(day, stops, task.telling);
    const isGood = isInOrder(moved, wanted) && hasMealsOf(moved, day);
    if (isGood && !closedOn(moved, task.telling)) return moved;
  }
  return null;
}

/** The day with all of these in order, one after another; null when something is closed by then. */
function inOrder(task: Work, day: StoredDay, wanted: DayEntry[]): StoredDay | null {
  const before = wanted.length > 2 ? inOrder(task, day, wanted.slice(0, -1)) : day;
  if (!before || isInOrder(before, wanted)) return before;
  // Meals stay at their hour if they can.
  const movers = wanted.toSorted((a, b) => Number(!!a.meal) - Number(!!b.meal));
  for (const entry of movers) {
    const moved = withMoved(task, before, entry, wanted);
    if (moved) return moved;
  }
  return null;
}

/** Stops and meals of a day one after another, as they are given. */
export function putInOrder(task: Work, at: number, wanted: DayEntry[]): Outcome {
  const { plan, words } = task;
  const day = inOrder(task, plan.days[at]!, wanted);
  return day
    ? { plan: { ...plan, days: plan.days.with(at, day) } }
    : { refused: words.say('order_stays', { day: at + 1 }) };
}
