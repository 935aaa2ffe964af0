import type { TextKey } from '../../planner/words/tripWords';
import type { StoredDay } from '../../trips/trips';
import { daysAt, isAtSea, type Outcome, type Work } from '../plan';

/** Changes each day that the work is about, or the first that can be; refuses when there is none to change. */
export function onEachDay<Own extends Work>(
  work: Own,
  change: (day: StoredDay, at: number, work: Own) => StoredDay | null,
  refusal: TextKey,
  isForOne = false,
): Outcome {
  let { plan } = work;
  let isChanged = false;
  for (const at of daysAt(work)) {
    const day = plan.days[at]!;
    const changed = isAtSea(day) ? null : change(day, at, { ...work, plan });
    if (!changed) continue;
    plan = { ...plan, days: plan.days.with(at, changed) };
    isChanged = true;
    if (isForOne) break;
  }
  return isChanged ? { plan } : { refused: work.words.say(refusal, {}) };
}
