import { isTable, tableTime } from '../../planner/days/chooseMeals';
import type { Meal } from '../../planner/days/dayTask.types';
import { windowsOf } from '../../trips/hours/fitDay';
import { entryFor, frameIn, plainTaste } from '../../trips/hours/stopEntries';
import { entriesOf, entryAt, isSame, type DayEntry } from '../../trips/hours/dayEntries';
import { feeds } from '../../planner/guide/diets';
import type { CityRecord, Restaurant } from '../../planner/guide/places.types';
import type { StoredDay } from '../../trips/trips';
import { fit, withEntries } from './fitting';
import { inSameOrder } from './inSameOrder';
import { awayFrom, cityOfDay, isInPlan, newStop, type Work } from '../plan';

/** In kilometres. */
export const nearby = 2.5;
const farthest: Record<Meal, number> = { lunch: nearby, dinner: 4 };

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

/** So much later a kitchen may open that takes the place of another. */
const LATER = [0, 15, 30, 45, 60];

/** The day with a table for a meal in place of what it has for that; null when none is open then. */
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
  for (const place of new Set([...usual, ...dear])) {
    const stop = newStop({ type: 'restaurant', place }, city, newRow());
    const table = entryFor(stop, old.from)!;
    const windows = windowsOf(table, frameIn(day.record.date, telling.month));
    const length = table.to! - table.from!;
    const from = LATER.map((minutes) => old.from! + minutes).find((hour) =>
      windows.some(([open, close]) => open <= hour && hour + length <= close),
    );
    const entries =
      (from !== undefined && inSameOrder(day, rest, entryAt(table, from, from + length), task)) ||
      fit(day, rest, telling, table)?.entries;
    const seat = entries?.find((entry) => entry.stop === stop);
    if (seat && seat.from! >= first && seat.to! <= last) return withEntries(day, entries!, telling);
  }
  return null;
}
