import { isBetweenMeals, mealAt } from '../../planner/days/chooseMeals';
import type { Meal } from '../../planner/days/dayTask.types';
import type { DayEntry } from '../../trips/hours/dayEntries';
import { sightOf } from '../sightOf';

/** Who goes through a food hall in the afternoon doesn't have dinner there. */
const [FIRST_LUNCH, EVENING] = [660, 960];

/** Lunch or dinner, at a table, in a food hall or wherever one likes. */
export function mealOf(entry: DayEntry): Meal | null {
  const sight = sightOf(entry);
  const meal = entry.meal ?? (sight && mealAt(sight));
  const { from } = entry;
  if (!sight || !meal || from === null) return meal;
  if (from < FIRST_LUNCH || isBetweenMeals(from)) return null;
  return from < EVENING ? 'lunch' : 'dinner';
}
