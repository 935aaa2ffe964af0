import { asks } from './changeWords';
import type { StoredDay } from '../../../trips/trips';
import { daysAt, isAtSea, type Task } from '../plan';

/** Changes each day that the request is about; refuses when there is none to change. */
export function eachDay(
  task: Task,
  change: (day: StoredDay, at: number, task: Task) => StoredDay | null,
  refusal: 'easy_already' | 'nothing_fits' | 'all_planned' | 'nothing_changed',
) {
  // "Add a museum" is one, and "more museums" are many.
  const isForOne =
    asks(task.plain, 'excursion') || (asks(task.plain, 'add') && asks(task.plain, 'one'));
  let { plan } = task;
  let isChanged = false;
  for (const at of daysAt(task)) {
    const day = plan.days[at]!;
    const changed = isAtSea(day) ? null : change(day, at, { ...task, plan });
    if (!changed) continue;
    plan = { ...plan, days: plan.days.with(at, changed) };
    isChanged = true;
    if (isForOne) break;
  }
  return isChanged ? { plan } : { refused: task.words.say(refusal, {}) };
}
