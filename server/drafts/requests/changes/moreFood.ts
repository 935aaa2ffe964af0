/*
 * Hands eachDay a step that asks withTable for a further table, with the meal and the part of day
 * that the text names, if any.
 */
import { asks, patternsOf } from '../words/changeWords';
import { eachDay } from '../words/eachDay';
import { mealNamed, withoutMealTimes } from '../hours/mealTables';
import { ordersMore } from '../words/ordersMore';
import type { Change } from '../plan';
import { hoursNamed } from './freeHours';
import { withTable } from '../../doing/moreFood';

const theFood = new RegExp(`(?<!\\p{L})(?:the|la|le|das|die) ${patternsOf('food')}`, 'u');

export const moreFood: Change = (task) => {
  // Only the checks read this shortened text; the step takes meal and hours from now.plain.
  const plain = withoutMealTimes(task.plain);
  // "La comida" is planned.
  if (theFood.test(plain) && !asks(plain, 'one', 'other')) return null;
  if (asks(plain, 'dear', 'cheaper') || !ordersMore(plain, (part) => asks(part, 'food')))
    return null;
  return eachDay(
    task,
    (day, _at, now) => withTable(now, day, mealNamed(now.plain), hoursNamed(now.plain)),
    'nothing_fits',
  );
};
