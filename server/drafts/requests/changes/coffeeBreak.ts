import { asks } from '../words/changeWords';
import { placesNamed } from '../words/findNamed';
import { clocksSaid } from '../words/hourAsked';
import { mealNamed } from '../hours/mealTables';
import { todayIn, type Change } from '../plan';
import { isStill } from '../words/wholeTrip';
import { MORNING, AFTERNOON, withCoffee } from '../../doing/coffee';

/** "A coffee break on day 2": a café on the way, and no market. */
export const coffeeBreak: Change = (task) => {
  const { plain, plan, telling, words } = task;
  const isOther = asks(plain, 'remove', 'move', 'replace', 'swap', 'keep', 'begin', 'cheaper');
  if (!asks(plain, 'coffee') || isOther || mealNamed(plain) || clocksSaid(plain).length)
    return null;
  if (!isStill(placesNamed(task))) return null;
  const today = todayIn(plan, telling);
  const at = task.at ?? (today < 0 ? null : today);
  if (at === null) return { refused: words.say('which_day', {}) };
  return withCoffee(task, at, asks(plain, 'forenoon') ? MORNING : AFTERNOON);
};
