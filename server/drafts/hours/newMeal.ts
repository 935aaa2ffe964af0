import type { Meal } from '../../planner/days/dayTask.types';
import type { Restaurant } from '../../planner/guide/places.types';
import { entriesOf } from '../../trips/hours/dayEntries';
import { flightHours } from '../../trips/hours/flightHours';
import type { StoredDay } from '../../trips/trips';
import { arrange, mealOf } from './arrange';
import { limitsOf, withEntries } from './fitting';
import { isUsual, minutes, withTableFor } from './mealTables';
import type { Work } from '../plan';

/** The day with a meal at an hour at which it had none: at a table that is open then, or wherever one likes. */
export function withNewMeal(
  task: Work,
  day: StoredDay,
  meal: Meal,
  from: number,
  isWanted: (place: Restaurant) => boolean = () => true,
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
  const own = entriesOf(free).find((one) => mealOf(one) === meal)!;
  const seated = withTableFor(task, free, own, (place) => isUsual(place) && isWanted(place));
  const isThen =
    seated && entriesOf(seated).some((one) => mealOf(one) === meal && one.from === from);
  return isThen ? seated : free;
}
