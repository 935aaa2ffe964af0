import type { Meal } from '../../planner/days/dayTask.types';
import { windowFor, windowsOn } from '../../planner/guide/openHours';
import type { Restaurant } from '../../planner/guide/places.types';
import { entriesOf, isUnmoved } from '../../trips/hours/dayEntries';
import { flightHours } from '../../trips/hours/flightHours';
import { frameIn } from '../../trips/hours/stopEntries';
import type { StoredDay } from '../../trips/trips';
import { arrange } from './arrange';
import { mealOf } from './mealOf';
import { limitsOf, withEntries } from './fitting';
import { isAtOwnTable, isAtSetHour, isSet, setTo } from './whatStays';
import { isOrdinary, isPlain, isUsual, minutes, withTableFor } from './mealTables';
import type { Work } from '../plan';

/** The day with a free meal at a table that is open just then, if one is near. */
export function atTable(
  task: Work,
  day: StoredDay,
  meal: Meal,
  isWanted: (place: Restaurant) => boolean = () => true,
): StoredDay {
  const free = entriesOf(day).find((one) => mealOf(one) === meal);
  if (!free || free.from === null || isAtOwnTable(free)) return day;
  const { from, to } = free;
  const frame = frameIn(day.record.date, task.telling.month);
  const isOpen = (place: Restaurant) => !!windowFor(windowsOn(place, frame), from, to!);
  const isThere = (place: Restaurant) => isPlain(place, meal) && isWanted(place) && isOpen(place);
  const seated =
    withTableFor(task, day, free, (place) => isUsual(place) && isThere(place), true) ??
    withTableFor(task, day, free, isThere, true);
  if (!seated) return day;
  const now = entriesOf(seated);
  const isThen = now.some((one) => mealOf(one) === meal && one.from === from);
  // An hour that somebody has named isn't given up for a table.
  const isKept = entriesOf(day)
    .filter(isSet)
    .every((one) => now.some((other) => isUnmoved(one, other)));
  if (!isThen || !isKept) return day;
  // Another table doesn't change the hour that was said.
  const entries = now.map((one) => (mealOf(one) === meal ? setTo(one, from) : one));
  return isAtSetHour(free) ? withEntries(seated, entries, task.telling) : seated;
}

/** The day with a meal at an hour at which it had none: at a table that is open then, or wherever one likes. */
export function withNewMeal(
  task: Work,
  day: StoredDay,
  meal: Meal,
  from: number,
  isWanted: (place: Restaurant) => boolean = isOrdinary,
): StoredDay | null {
  const to = from + minutes[meal];
  const entry = { is: 'meal', meal, from, to } as const;
  const limits = limitsOf(day, task.telling);
  // Who has dinner there flies later than we thought.
  const end = Math.min(Math.max(limits.end, to), flightHours(day.record).leaves);
  const entries = arrange(day, entriesOf(day), [{ entry, begins: [from, from] }], task, {
    ...limits,
    end,
  });
  if (!entries) return null;
  const free = withEntries(day, entries, task.telling);
  return atTable(task, free, meal, isWanted);
}
