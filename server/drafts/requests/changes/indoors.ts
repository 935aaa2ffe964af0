/*
 * Passes a wish for something indoors on to underRoofs, for one day and, where the text names one,
 * a part of that day. Wishes about a named place, a kind of sight or a meal give null.
 */
import { asks } from '../words/changeWords';
import { placesNamed } from '../words/findNamed';
import { hoursNamed } from './freeHours';
import { mealNamed } from '../hours/mealTables';
import { kindsIn } from '../words/sightsMeant';
import { todayIn, type Change, type Task } from '../plan';
import { isStill } from '../words/wholeTrip';
import { underRoofs } from '../../doing/underRoofs';

/**
 * Rain alone is no request; "something" or "instead" must stand beside it.
 */
const isAsked = ({ plain }: Task) =>
  asks(plain, 'indoors') || (asks(plain, 'rain') && asks(plain, 'something', 'instead'));

/** "It's raining, something indoors please": what lies outdoors makes room, as far as there is better. */
export const indoors: Change = (task) => {
  const { plain, plan, telling, words } = task;
  if (!isAsked(task) || asks(plain, 'remove', 'keep') || kindsIn(plain).length || mealNamed(plain))
    return null;
  if (!isStill(placesNamed(task))) return null;
  const today = todayIn(plan, telling);
  // Day 0 is valid, so only a negative number stands for no day today.
  const at = task.at ?? (today < 0 ? null : today);
  if (at === null) return { refused: words.say('which_day', {}) };
  return underRoofs(task, at, hoursNamed(plain) ?? undefined);
};
