import { has } from '../../../planner/words/lexicon';
import { asks } from '../words/changeWords';
import { placesNamed } from '../words/findNamed';
import { sightsMeant } from '../words/sightsMeant';
import { ordersMore } from '../words/ordersMore';
import { hoursNamed } from './freeHours';
import { edgeOfDay } from '../words/hourAsked';
import { mealNamed } from '../hours/mealTables';
import type { Change, Task } from '../plan';
import { startHour } from '../words/startHour';
import { isStill } from '../words/wholeTrip';
import { withFewer, withoutLongWays } from '../../doing/calmer';
import { beginLater } from '../../doing/laterStart';

const isSpaced = /\p{Script=Latin}/u;

/** "Something quiet", and not "add a quiet café", or "we visit Grandma after lunch" */
function isOnly(plain: string, word: 'relaxed' | 'gentle'): boolean {
  if (!has(plain, word) || asks(plain, 'add', 'food', 'move', 'replace')) return false;
  // German "ruhig" may mean nothing at all.
  const isClear = word === 'gentle' ? asks(plain, 'stairs') : !isSpaced.test(plain);
  return isClear || ordersMore(plain, (part) => has(part, word));
}

/** "A lighter lunch" is no calmer day. */
const isCalmer = (plain: string) =>
  (asks(plain, 'calmer') && !mealNamed(plain)) || isOnly(plain, 'relaxed');

export const calmerDays: Change = (task) =>
  isCalmer(task.plain) ? withFewer(task, hoursNamed(task.plain) ?? undefined) : null;

export const lessWalking: Change = (task) =>
  asks(task.plain, 'lessWalking') || isOnly(task.plain, 'gentle') ? withoutLongWays(task) : null;

/** "Tomorrow a slow morning", and not "a quiet museum in the morning" */
const isSlowMorning = (plain: string) =>
  asks(plain, 'forenoon') &&
  (asks(plain, 'calmer') || has(plain, 'relaxed')) &&
  !asks(plain, 'add', 'food', 'move', 'remove', 'replace') &&
  !sightsMeant(plain);

/** "Start the second day late", and not "start with the castle later" */
const isLate = (task: Task) =>
  asks(task.plain, 'lateStart') ||
  (asks(task.plain, 'begin') && asks(task.plain, 'later') && isStill(placesNamed(task)));

export const lateStart: Change = (task) => {
  const asked = startHour(task.plain) ?? edgeOfDay(task.plain, 'before');
  return asked === null && !isSlowMorning(task.plain) && !isLate(task)
    ? null
    : beginLater(task, asked);
};
