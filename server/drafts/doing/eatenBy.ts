import type { Meal } from '../../planner/days/dayTask.types';
import { entriesOf, type DayEntry } from '../../trips/hours/dayEntries';
import { mealOf } from '../hours/mealOf';
import { daysAt, type Outcome, type Work } from '../plan';
import { mealsMoved } from './hoursTold';
import { atOtherHour } from './otherHour';

/** "Dinner by eight at the latest": where it is earlier, it stays. */
export const eatenBy =
  (meal: Meal, latest: number) =>
  (task: Work): Outcome => {
    const late = daysAt(task).filter((at) =>
      entriesOf(task.plan.days[at]!).some((one) => mealOf(one) === meal && one.from! > latest),
    );
    let changed: Outcome = { refused: task.words.say('nothing_changed', {}) };
    for (const at of late) {
      const plan = 'plan' in changed ? changed.plan : task.plan;
      const isMeant = (one: DayEntry) => mealOf(one) === meal;
      const asked = { at: latest, isEachDay: late.length > 1, isLatest: true };
      const next = atOtherHour({ ...task, at, plan }, isMeant, meal, asked);
      if ('refused' in next) return next;
      changed = next;
    }
    const isMeant = (one: DayEntry) => mealOf(one) === meal && one.from! > latest;
    return 'plan' in changed ? mealsMoved(task, changed.plan, isMeant, latest) : changed;
  };
