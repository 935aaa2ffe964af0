import type { Meal } from '../../../planner/days/dayTask.types';
import type { FoundPlace } from '../../../planner/reading/ownPlan/ownPlan.types';
import { cityOf } from '../../../planner/guide/places';
import { knownPlace } from '../../../trips/hours/stopEntries';
import { plainText } from '../../../planner/words/plainText';
import { isSunset } from './partOfDay';
import { asks } from '../words/changeWords';
import { placesNamed } from '../words/findNamed';
import { clocksSaid } from '../words/hourAsked';
import { mealNamed } from '../hours/mealTables';
import { visitsOf, type Change, type Standing, type Task, type Work } from '../plan';
import { kindsIn } from '../words/sightsMeant';
import { noRoom } from '../hours/whyNot';
import { type Side, isBeside, putBeside, oneBeforeOther } from '../../doing/beside';
import { newThen } from '../../doing/newThen';
import { putFirst } from '../../doing/putFirst';
import { takeItsPlace } from '../../doing/takeItsPlace';

export function standing({ plan }: Pick<Work, 'plan'>, { place }: FoundPlace): Standing | null {
  const key = `d:${place.id}`;
  const at = plan.days.findIndex((day) => visitsOf(day).some(({ stop_key }) => stop_key === key));
  const stop = plan.days[at] && visitsOf(plan.days[at]).find(({ stop_key }) => stop_key === key);
  return stop ? { stop, at } : null;
}

/** "The gardens instead of the palace": on its day, or on another one where they are closed on that. */
export const instead =
  (old: FoundPlace, next: FoundPlace): Change =>
  (task) => {
    const gone = standing(task, old);
    return gone
      ? takeItsPlace(task, gone, next)
      : { refused: task.words.say('not_in_plan', { place: old.place.name }) };
  };

/** "The Vatican" is its museums and its church, and "the Vatican Museums" aren't. */
function sameTown({ plan, text, written = text }: Task, { place }: FoundPlace, at: number) {
  const [town] = place.name.split(' ');
  if (kindsIn(plainText(written)).length || town === cityOf(place.id)?.city) return [];
  return visitsOf(plan.days[at]!).flatMap((stop) => {
    const found = knownPlace(stop);
    const isThere =
      found?.type === 'sight' && found.place.address?.split(', ').at(-1)?.includes(town!);
    return isThere && found.place.id !== place.id ? [found] : [];
  });
}

/** "The castle after lunch" */
export const besideMeal =
  (found: FoundPlace, side: Side, meal: Meal): Change =>
  (task) => {
    const { plan, words } = task;
    const meant = standing(task, found);
    if (!meant) return { refused: words.say('not_in_plan', { place: found.place.name }) };
    if (!isBeside(plan, meant, side, meal)) return putBeside(task, meant, side, meal);
    const also = sameTown(task, found, meant.at).find(
      (one) => isBeside(plan, standing(task, one)!, side, meal) === false,
    );
    if (!also) return { refused: words.say('nothing_changed', {}) };
    const both = besideMeal(also, side, meal)({ ...task, written: also.place.name });
    return both && 'plan' in both && isBeside(both.plan, meant, side, meal)
      ? both
      : noRoom(task, also.place.name, meant.at);
  };

/** "The castle before the tower": they change places, or else the day is put in order. */
export const inThisOrder =
  ([first, next]: [FoundPlace, FoundPlace]): Change =>
  (task) => {
    const [one, other] = [standing(task, first), standing(task, next)];
    return one && other && one.at === other.at ? oneBeforeOther(task, one, other) : null;
  };

/** "The palace first thing in the morning" */
export const atFirst =
  (found: FoundPlace): Change =>
  (task) => {
    const meant = standing(task, found);
    return meant && putFirst(task, meant);
  };

/** What is asked for is so already. */
export const isSoAlready: Change = ({ words }) => ({ refused: words.say('nothing_changed', {}) });

/** "The fountain on Thursday evening", which isn't in the plan yet */
export const newInPart: Change = (task) => {
  const { plain, at } = task;
  const [part, more] = (['forenoon', 'afternoon', 'evening'] as const).filter((one) =>
    asks(plain, one),
  );
  if (at === null || !part || more || clocksSaid(plain).length || isSunset(plain)) return null;
  if (mealNamed(plain) || asks(plain, 'remove', 'replace', 'swap', 'cleared', 'keep')) return null;
  const { inPlan, others } = placesNamed(task);
  const [added, other] = others;
  return added && !other && !inPlan.length ? newThen(added, part)(task) : null;
};
