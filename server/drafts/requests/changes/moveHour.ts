import type { Meal } from '../../../planner/days/dayTask.types';
import { entriesOf, type DayEntry } from '../../../trips/hours/dayEntries';
import { mealOf } from '../hours/arrange';
import { asks } from '../words/changeWords';
import { placesNamed } from '../words/findNamed';
import { clocksSaid, hourAsked, spanIn, type HourAsked } from '../words/hourAsked';
import { mealNamed, withoutMealTimes } from '../hours/mealTables';
import { todayIn, type Change, type Task } from '../plan';
import { kindsIn, sightsMeant } from '../words/sightsMeant';
import { addsOne } from '../words/ordersMore';
import { dayNamed } from '../words/daysNamed';
import { saysMore } from '../words/saysMore';
import { HALF_DAY, moveAll, atOtherHour } from '../../doing/otherHour';

/** "Verschieb das Essen auf acht" is about dinner, and "let's eat later" about the next meal. */
function mealBy({ plain, plan, at, telling }: Task, asked: HourAsked): Meal | null {
  // "The castle after lunch" leaves lunch where it is.
  if (!asks(withoutMealTimes(plain), 'food')) return null;
  if ('at' in asked) return asked.at % HALF_DAY < 300 || asked.at === HALF_DAY ? 'lunch' : 'dinner';
  if (!asks(plain, 'later', 'earlier') || asks(plain, 'before', 'after') || kindsIn(plain).length)
    return null;
  const day = plan.days[at ?? todayIn(plan, telling)];
  const next = day && entriesOf(day).find(({ meal }) => meal);
  return next?.meal ?? null;
}

/** "Start an hour later", and not only "start later" */
const startsLater = (plain: string) =>
  spanIn(plain) !== null &&
  (asks(plain, 'lateStart') || (asks(plain, 'begin') && asks(plain, 'later', 'earlier')));

function hourFor(task: Task): HourAsked | null {
  const { plain } = task;
  const { inPlan, others } = placesNamed(task);
  // "Visit the cathedral at 9" adds nothing that stands in the plan.
  const isOwn = inPlan.length > 0 && !others.length;
  const adds = asks(plain, 'add') && !isOwn && !asks(plain, 'move', 'later', 'earlier');
  // "Cambia la comida a las dos"
  const isChanged = asks(plain, 'change') && clocksSaid(plain).length > 0;
  const isOther =
    adds ||
    (addsOne(plain) && !!sightsMeant(plain)) ||
    asks(plain, 'remove', 'calmer', 'lessWalking') ||
    (asks(plain, 'replace') && !isChanged) ||
    (asks(plain, 'lateStart') && !startsLater(plain));
  return isOther ? null : hourAsked(plain);
}

/** What a request names to be at another hour: stops, or else a meal. */
function meantBy(task: Task, asked: HourAsked | null) {
  const { plain } = task;
  const { inPlan, others } = placesNamed(task);
  const isMeal = asked && !inPlan.length && !others.length;
  const meal = isMeal ? (mealNamed(plain) ?? mealBy(task, asked)) : null;
  const keys = inPlan.map(({ stop }) => stop.stop_key);
  const isMeant = (entry: DayEntry) =>
    meal ? mealOf(entry) === meal : !!entry.stop && keys.includes(entry.stop.stop_key);
  return { meal, others, isMeant: meal || keys.length ? isMeant : null };
}

/** What a request wants at another time, or not at all: while it isn't over, that can still be had. */
export function isPutOff(task: Task): (entry: DayEntry) => boolean {
  const asked = hourFor(task);
  const isAsked = asked || asks(task.plain, 'move', 'remove', 'replace');
  return (isAsked && meantBy(task, asked).isMeant) || (() => false);
}

/** "Move dinner to eight", "the castle an hour later" */
export const moveHour: Change = (task) => {
  const { plain, plan, telling } = task;
  const asked = hourFor(task);
  if (!asked) return null;
  const { meal, others, isMeant } = meantBy(task, asked);
  const today = todayIn(plan, telling);
  if (!isMeant) {
    if (others.length || !('by' in asked)) return null;
    const isAll = asks(plain, 'everything') || (spanIn(plain) !== null && !saysMore(plain));
    // "Push everything to tomorrow" is about no hours.
    if (isAll && spanIn(plain) === null && dayNamed(plain, plan.days.length) !== null) return null;
    if (isAll) return moveAll(task, task.at ?? today, asked.by);
    const at = task.at ?? (today < 0 ? null : today);
    return startsLater(plain) ? moveAll(task, at, asked.by) : null;
  }
  // "Postpone the castle to tomorrow" gives it another day.
  const isElsewhere =
    !meal && task.at !== null && !entriesOf(plan.days[task.at]!).some((entry) => isMeant(entry));
  if (isElsewhere && 'by' in asked) return null;
  const at = task.at ?? (meal && today >= 0 ? today : null);
  return atOtherHour({ ...task, at }, isMeant, meal, asked);
};
