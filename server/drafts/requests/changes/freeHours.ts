import { asks } from '../words/changeWords';
import { placesNamed } from '../words/findNamed';
import { clocksSaid, edgeOfDay } from '../words/hourAsked';
import { mealNamed } from '../hours/mealTables';
import { sightsMeant } from '../words/sightsMeant';
import { todayIn, type Change, type Task } from '../plan';
import { saysMore } from '../words/saysMore';
import { isStill } from '../words/wholeTrip';
import { hours, cleared, withPartFree, withoutMeal } from '../../doing/freeHours';

const parts = Object.keys(hours) as (keyof typeof hours)[];

/** When the one part of a day begins and ends that a text names. */
export function hoursNamed(plain: string): readonly [number, number] | null {
  const [part, other] = parts.filter((each) => asks(plain, each));
  return part && !other ? hours[part] : null;
}

/** The day that a request names, or today. */
const dayMeant = ({ at, plan, telling }: Task): number | null => {
  const today = todayIn(plan, telling);
  return at ?? (today < 0 ? null : today);
};

/** "Nothing after nine" */
export const noLater: Change = (task) => {
  const { plain } = task;
  const end = edgeOfDay(plain, 'after');
  if (end === null || sightsMeant(plain) || mealNamed(plain)) return null;
  if (asks(plain, 'keep', 'move', 'replace') || !isStill(placesNamed(task))) return null;
  return cleared(task, dayMeant(task), ({ to }) => to! > end, false);
};

/** "Keep tomorrow afternoon free": the rest of the day stays, and so does time to eat. */
export const freeHours: Change = (task) => {
  const { plain } = task;
  const named = hoursNamed(plain);
  const isFree = asks(plain, 'cleared', 'rest') || (asks(plain, 'remove') && !saysMore(plain));
  if (!named || !isFree || mealNamed(plain) || sightsMeant(plain)) return null;
  // "Keep tonight free"
  const isOther =
    asks(plain, 'add', 'move', 'replace') || (asks(plain, 'keep') && !asks(plain, 'cleared'));
  if (isOther || !isStill(placesNamed(task))) return null;
  return withPartFree(task, dayMeant(task), named);
};

/** "Skip dinner" */
export const noMeal: Change = (task) => {
  const { plain } = task;
  const meal = mealNamed(plain);
  if (!meal || !asks(plain, 'remove') || sightsMeant(plain)) return null;
  if (asks(plain, 'add', 'other', 'move', 'replace', 'except', 'keep', 'later', 'earlier'))
    return null;
  // "No early start, and lunch at one"
  if (!isStill(placesNamed(task)) || clocksSaid(plain).length) return null;
  return withoutMeal(task, dayMeant(task), meal);
};
