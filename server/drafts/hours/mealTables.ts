import { isTable, tableTime } from '../../planner/days/chooseMeals';
import type { Meal } from '../../planner/days/dayTask.types';
import { windowsOf } from '../../trips/hours/fitDay';
import { entryFor, frameIn, plainTaste } from '../../trips/hours/stopEntries';
import { entriesOf, entryAt, isSame, type DayEntry } from '../../trips/hours/dayEntries';
import { feeds } from '../../planner/guide/diets';
import type { CityRecord, Restaurant } from '../../planner/guide/places.types';
import type { StoredDay } from '../../trips/trips';
import { arrange } from './arrange';
import { fit, withEntries } from './fitting';
import { inSameOrder } from './inSameOrder';
import { awayFrom, cityOfDay, isInPlan, newStop, type Work } from '../plan';

export const minutes: Record<Meal, number> = { lunch: 60, dinner: 90 };
/** In kilometres. */
export const nearby = 2.5;
export const farthest: Record<Meal, number> = { lunch: nearby, dinner: 4 };

export const tablesNear = (
  task: Work,
  day: StoredDay,
  city: CityRecord,
  most = nearby,
): Restaurant[] =>
  city.restaurants
    .filter((place) => !isInPlan(task.plan, place.id) && feeds(place, task.telling.diets))
    .map((place) => ({ place, away: awayFrom(day, place) }))
    .filter(({ away }) => away <= most)
    .sort((a, b) => a.away - b.away)
    .map(({ place }) => place);

const DEAREST = 4;
/** Nobody is sent to the dearest table unasked. */
export const isUsual = ({ price }: Restaurant) => price < DEAREST;

/** So much later a kitchen may open that takes the place of another. */
export const LATER = [0, 15, 30, 45, 60];

/** Whether what came before a meal still does, and what came after it. */
export const isAround = (seat: DayEntry, old: DayEntry, before: DayEntry[], after: DayEntry[]) =>
  before.every((one) => {
    const now = after.find((entry) => isSame(entry, one));
    return one.from === null || !now || one.from < old.from! === now.from! < seat.from!;
  });

/**
 * The day with a table for a meal in place of what it has for that; null when none is open then. Nobody goes
 * to the castle after lunch because the kitchen is round another corner, if there is one that they can reach.
 */
export function withTableFor(
  task: Work,
  day: StoredDay,
  old: DayEntry,
  isWanted: (place: Restaurant) => boolean = () => true,
): StoredDay | null {
  const { telling, newRow } = task;
  const city = cityOfDay(day);
  const meal = old.meal;
  if (!city || !meal || old.from === null) return null;
  const taste = { ...plainTaste, kids: telling.hasChildren ? 1 : 0 };
  const [first, last] = tableTime(meal, city.country_code, taste);
  const near = tablesNear(task, day, city, farthest[meal]).filter(isWanted);
  const usual = near.filter((place) => isTable(place, taste));
  const dear = near.filter((place) => isTable(place, { ...taste, budget: 3 }));
  const rest = entriesOf(day).filter((one) => !isSame(one, old));
  const length = minutes[meal];
  let other: DayEntry[] | null = null;
  for (const place of new Set([...usual, ...dear])) {
    const stop = newStop({ type: 'restaurant', place }, city, newRow());
    const table = entryFor(stop, old.from)!;
    const windows = windowsOf(table, frameIn(day.record.date, telling.month));
    const seated = LATER.map((minutes) => old.from! + minutes)
      .filter((hour) => windows.some(([open, close]) => open <= hour && hour + length <= close))
      .map((hour) => () => inSameOrder(day, rest, entryAt(table, hour, hour + length), task));
    for (const seat of [...seated, () => fit(day, rest, telling, table)?.entries]) {
      const entries = seat();
      const own = entries?.find((entry) => entry.stop === stop);
      if (!own || own.from! < first || own.to! > last) continue;
      if (isAround(own, old, rest, entries!)) return withEntries(day, entries!, telling);
      other ??= entries!;
    }
  }
  if (other) return withEntries(day, other, telling);
  // Some kitchens are closed before the sight of the morning is over: it can wait.
  for (const place of new Set([...usual, ...dear])) {
    const stop = newStop({ type: 'restaurant', place }, city, newRow());
    const entry = entryAt(entryFor(stop, old.from)!, old.from, old.from + length);
    const entries = arrange(day, rest, [{ entry, begins: [first, last] }], task);
    if (entries) return withEntries(day, entries, telling);
  }
  return null;
}
