/*
 * Turns a request to swap two days into two positions counted from 0 and hands them to
 * exchangeDays. Days in the text count from 1, so `at` is raised by one to join them and
 * everything is lowered again at the end. A request that asks for no swap gives null, and one that
 * leaves the days open is refused.
 */
import { asks, patternsOf } from '../words/changeWords';
import type { Change } from '../plan';
import { dayNumber, numbersIn } from '../words/daysNamed';
import { exchangeDays } from '../../doing/exchangeDays';

/** "Days 2 and 3", and not "the cable car on day 2 and the boat on day 3" */
const between = [
  '[\\s,]|days?|tage?n?|jours?|dias?|اليوم|يوم|and|und|et|y|with|mit|gegen|avec|con|por|for|the|le|el|den|و|ب',
  '[第天日目号と和跟与]|일차?|[둘셋넷]?째|날|이?랑|하고|[은는을를과와]',
].join('|');
const twoDays = new RegExp(`${dayNumber}(?:${between})*${dayNumber}`, 'u');

const last = patternsOf('last');
const lastTwo = new RegExp(`${last} ?(?:${dayNumber}|beiden) |${dayNumber} ${last}`, 'u');

/** "Cambia el día 7 por el 8", which would be a replacement between places. */
const dayForDay = /cambi\p{L}+ (?:el )?dia \d+ (?:por|con) (?:el )?(?:dia )?\d+/u;

export const swapDays: Change = (task) => {
  const { plain, at, plan, words } = task;
  if (!asks(plain, 'swap') && !dayForDay.test(plain)) return null;
  const count = plan.days.length;
  if (!twoDays.test(plain) && !asks(plain, 'last') && at === null)
    return { refused: words.say('which_days', {}) };
  const numbers = numbersIn(plain, count);
  const isLastTwo = lastTwo.test(plain);
  // With five days, the last two are [4, 5]. A request tied to position 0 that says 3 gives [1,
  // 3], so positions 0 and 2.
  const named = isLastTwo
    ? [count - 1, count]
    : at === null || numbers.length > 1
      ? numbers
      : [at + 1, ...numbers];
  const [one, other] = [...new Set(named)].map((number) => number - 1);
  if (one === undefined || other === undefined || named.length > 2) {
    // A day paired with itself shrinks to one in the set and is refused here as well.
    return numbers.length || at === null ? { refused: words.say('which_days', {}) } : null;
  }
  return exchangeDays(task, one, other);
};
