import type { Meal } from '../../planner/days/dayTask.types';
import type { Restaurant } from '../../planner/guide/places.types';
import {
  entriesOf,
  isSame,
  lasting,
  withoutTable,
  type DayEntry,
} from '../../trips/hours/dayEntries';
import type { StoredDay } from '../../trips/trips';
import { withEntryAt } from '../hours/atHour';
import { withEntries } from '../hours/fitting';
import { isAround, isUsual } from '../hours/mealTables';
import { atTable } from '../hours/newMeal';
import { noticed } from '../hours/noticed';
import { NEARLY } from '../hours/tableHour';
import { isDayTrip, setTo } from '../hours/whatStays';
import type { Work } from '../plan';
import { tableOf } from './tablesTold';

/** When lunch and dinner are still that, wherever one has them. */
const eaten = { lunch: [660, 960], dinner: [1020, 1320] } as const;

/** The day with a meal that has no table yet. */
export const withFreeMeal = ({ telling }: Work, day: StoredDay, meal: Meal): StoredDay =>
  withEntries(
    day,
    entriesOf(day).map((one) => (one.stop && one.meal === meal ? withoutTable(one, meal) : one)),
    telling,
  );

/** Nobody pays for a feast because the tavern closes early. */
export const noFeast = (old: DayEntry) => {
  const most = 1 + (tableOf(old)?.price ?? 0);
  return ({ price }: Restaurant) => price <= most;
};

/** What a table for a special evening costs, from 1 to 4. */
const FINE = 3;

/** A meal at an hour at which its own table is closed: at another one, or wherever one likes. */
function withMealAt(task: Work, day: StoredDay, entry: DayEntry, from: number, isWide: boolean) {
  const { stop, meal } = entry;
  const [first, last] = eaten[meal!];
  if (stop?.booking || from < first || from > last) return null;
  const free = withFreeMeal(task, day, meal!);
  const old = entriesOf(free).find((one) => one.meal === meal)!;
  const moved = withEntryAt(task, free, old, from);
  if (!moved) return null;
  const isWorth = noFeast(entry);
  // Who has asked for the best doesn't have falafel because that closes early.
  const isFeast = !isUsual(tableOf(entry) ?? { price: 0 });
  const isFit = (place: Restaurant) =>
    isWorth(place) && isUsual(place) && (!isFeast || place.price >= FINE);
  const seated = atTable(task, moved, meal!, isFit);
  if (seated !== moved) return seated;
  // Few kitchens are open before a show; for one of them, nothing else changes places.
  // Nor does anybody look further for a bowl of noodles in place of a table.
  const least = (tableOf(entry)?.price ?? 1) - 1;
  const isLike = (place: Restaurant) => isFit(place) && place.price >= least;
  const wide = isWide ? atTable({ ...task, isWide }, moved, meal!, isLike) : moved;
  const orderOf = (one: StoredDay) =>
    entriesOf(one).map((own) => own.meal ?? own.stop?.stop_key ?? own.is);
  const isSo = wide !== moved && `${orderOf(wide)}` === `${orderOf(moved)}`;
  return isSo ? wide : atTable(task, moved, meal!, isWorth);
}

/** The same, where the meal's own table is open `near` that hour: that is better than a dear one, or none. */
export function withMealNear(
  task: Work,
  day: StoredDay,
  entry: DayEntry,
  from: number,
  near: number,
) {
  // Of several days, none loses its table for that.
  const other = withMealAt(task, day, entry, from, Math.abs(near - from) <= NEARLY);
  const seat = other && entriesOf(other).find((one) => one.meal === entry.meal);
  const table = seat && tableOf(seat);
  if (near === from || (table && isUsual(table))) return other;
  return near === entry.from ? day : (withEntryAt(task, day, entry, near) ?? other);
}

/** In minutes, and how much of a change is worse than to eat a little later. */
const [STEP, MUCH] = [5, 300];

/**
 * The day with a meal at an earlier hour. Rather than turn the day round, to begin it with lunch and see all else
 * after that, one eats up to so many minutes later than asked.
 */
export function withMealEarlier(
  task: Work,
  day: StoredDay,
  old: DayEntry,
  from: number,
  most: number,
) {
  const others = entriesOf(day).filter((one) => !isSame(one, old));
  const isInOrder = (moved: StoredDay) => {
    const now = entriesOf(moved);
    const seat = now.find((one) => isSame(one, old));
    return !!seat && isAround(seat, old, others, now);
  };
  const exact = withEntryAt(task, day, old, from);
  const change = exact ? noticed(others, entriesOf(exact), [old]) : Infinity;
  if (exact && (change <= MUCH || isInOrder(exact))) return exact;
  for (let hour = from + STEP; hour <= Math.min(from + most, old.from! - STEP); hour += STEP) {
    const moved = withEntryAt(task, day, old, hour);
    if (moved && isInOrder(moved)) return moved;
  }
  return exact;
}

/** So much of a day out of town is enough for who wants lunch sooner. */
const ENOUGH = 0.6;

/** "Lunch at one", when they are at Versailles until two: they leave there for it, and all else stays. */
export function withTripLeft(
  { telling }: Work,
  day: StoredDay,
  old: DayEntry,
  from: number,
): StoredDay | null {
  const all = entriesOf(day);
  const trip = all.find((one) => isDayTrip(one) && one.from! < from && one.to! > from);
  if (!trip || from - trip.from! < ENOUGH * (trip.to! - trip.from!)) return null;
  const changed = all.map((one) =>
    one === trip ? lasting(one, from - one.from!) : isSame(one, old) ? setTo(one, from) : one,
  );
  return withEntries(day, changed, telling);
}
