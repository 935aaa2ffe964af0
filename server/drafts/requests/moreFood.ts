import { isTable } from '../../planner/days/chooseMeals';
import { feeds } from '../../planner/guide/diets';
import type { CityRecord, Restaurant, Sight } from '../../planner/guide/places.types';
import type { StoredDay } from '../../trips/trips';
import { plainTaste } from '../../trips/hours/stopEntries';
import { entriesOf } from '../writeDay';
import { asks } from './changeWords';
import { eachDay } from './eachDay';
import { fit, withEntries } from './fitting';
import { withSight } from './moreOf';
import {
  awayFrom,
  cityOfDay,
  entryOn,
  isInPlan,
  mostVisits,
  newStop,
  visitsOf,
  type Change,
  type Task,
} from './plan';

/** In kilometres. */
export const nearby = 2.5;
const afternoon = 945;

export const tablesNear = (task: Task, day: StoredDay, city: CityRecord): Restaurant[] =>
  city.restaurants
    .filter((place) => !isInPlan(task.plan, place.id) && feeds(place, task.telling.diets))
    .map((place) => ({ place, away: awayFrom(day, place) }))
    .filter(({ away }) => away <= nearby)
    .sort((a, b) => a.away - b.away)
    .map(({ place }) => place);

/** A table for a meal that is still free, else something good for the afternoon. */
function withTable(task: Task, day: StoredDay): StoredDay | null {
  const { telling, newRow } = task;
  const city = cityOfDay(day);
  if (!city) return null;
  const entries = entriesOf(day);
  const meals = entries.filter(({ stop, from }) => !stop && from !== null);
  const near = tablesNear(task, day, city);
  const tables = near.filter((place) => isTable(place, plainTaste));
  const treats = near.filter((place) => !tables.includes(place));
  const tries = [
    ...meals.flatMap((meal) => tables.map((place) => ({ place, meal, from: meal.from! }))),
    ...(visitsOf(day).length < mostVisits
      ? treats.map((place) => ({ place, meal: null, from: afternoon }))
      : []),
  ];
  for (const { place, meal, from } of tries) {
    const stop = newStop({ type: 'restaurant', place }, city, newRow());
    const rest = entries.filter((entry) => entry !== meal);
    const fitted = fit(day, rest, telling, entryOn(stop, day, telling, from)!);
    if (fitted) return withEntries(day, fitted.entries, telling);
  }
  const isMarket = ({ tags }: Sight) => tags.includes('foodie_experiences');
  return withSight(task, day, isMarket);
}

export const moreFood: Change = (task) => {
  if (!asks(task.plain, 'food') || asks(task.plain, 'remove')) return null;
  return eachDay(task, (day, _at, now) => withTable(now, day), 'nothing_fits');
};
