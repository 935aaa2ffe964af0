import { isTable } from '../../planner/days/chooseMeals';
import type { Sight } from '../../planner/guide/places.types';
import { entriesOf } from '../../trips/hours/dayEntries';
import { entryFor, plainTaste } from '../../trips/hours/stopEntries';
import type { StoredDay } from '../../trips/trips';
import { fit, withEntries } from '../hours/fitting';
import { tablesNear, withTableFor } from '../hours/mealTables';
import { cityOfDay, mostVisits, newStop, visitsOf, type Work } from '../plan';
import { withSight } from './moreOf';

/** When one has something good between meals. */
const afternoon = 945;

/** A table for a meal that is still free, else something good for the afternoon. */
export function withTable(task: Work, day: StoredDay): StoredDay | null {
  const { telling, newRow } = task;
  const city = cityOfDay(day);
  if (!city) return null;
  const entries = entriesOf(day);
  const meals = entries.filter(({ stop, from }) => !stop && from !== null);
  for (const meal of meals) {
    const fed = withTableFor(task, day, meal);
    if (fed) return fed;
  }
  const treats = tablesNear(task, day, city).filter((place) => !isTable(place, plainTaste));
  for (const place of visitsOf(day).length < mostVisits ? treats : []) {
    const stop = newStop({ type: 'restaurant', place }, city, newRow());
    const fitted = fit(day, entries, telling, entryFor(stop, afternoon)!);
    if (fitted) return withEntries(day, fitted.entries, telling);
  }
  const isMarket = ({ tags }: Sight) => tags.includes('foodie_experiences');
  return withSight(task, day, isMarket);
}
