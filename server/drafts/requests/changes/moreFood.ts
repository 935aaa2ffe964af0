import { isTable } from '../../../planner/days/chooseMeals';
import type { Sight } from '../../../planner/guide/places.types';
import type { StoredDay } from '../../../trips/trips';
import { entryFor, plainTaste } from '../../../trips/hours/stopEntries';
import { entriesOf } from '../../../trips/hours/dayEntries';
import { asks, patternsOf } from '../words/changeWords';
import { eachDay } from '../words/eachDay';
import { fit, withEntries } from '../hours/fitting';
import { mealNamed, tablesNear, withoutMealTimes, withTableFor } from '../hours/mealTables';
import { withSight } from './moreOf';
import { ordersMore } from '../words/ordersMore';
import { cityOfDay, mostVisits, newStop, visitsOf, type Change, type Task } from '../plan';

const afternoon = 945;

/** A table for a meal that is still free, else something good for the afternoon. */
function withTable(task: Task, day: StoredDay): StoredDay | null {
  const { telling, newRow } = task;
  const city = cityOfDay(day);
  if (!city) return null;
  const entries = entriesOf(day);
  const meals = entries.filter(({ stop, from }) => !stop && from !== null);
  const named = mealNamed(task.plain);
  for (const meal of meals.filter((one) => !named || one.meal === named)) {
    const fed = withTableFor(task, day, meal);
    if (fed) return fed;
  }
  if (named) return null;
  const treats = tablesNear(task, day, city).filter((place) => !isTable(place, plainTaste));
  for (const place of visitsOf(day).length < mostVisits ? treats : []) {
    const stop = newStop({ type: 'restaurant', place }, city, newRow());
    const fitted = fit(day, entries, telling, entryFor(stop, afternoon)!);
    if (fitted) return withEntries(day, fitted.entries, telling);
  }
  const isMarket = ({ tags }: Sight) => tags.includes('foodie_experiences');
  return withSight(task, day, isMarket);
}

const theFood = new RegExp(`(?<!\\p{L})(?:the|la|le|das|die) ${patternsOf('food')}`, 'u');

export const moreFood: Change = (task) => {
  const plain = withoutMealTimes(task.plain);
  // "La comida" is planned.
  if (theFood.test(plain) && !asks(plain, 'one', 'other')) return null;
  if (asks(plain, 'dear', 'cheaper') || !ordersMore(plain, (part) => asks(part, 'food')))
    return null;
  return eachDay(task, (day, _at, now) => withTable(now, day), 'nothing_fits');
};
