import type { FoundPlace } from '../../planner/reading/ownPlan/ownPlan.types';
import { addPlace } from '../hours/addPlace';
import { isBehind } from '../hours/behind';
import { isOver, visitsOf, type Outcome, type Standing, type Work } from '../plan';
import { withoutStop } from './movePlace';

/** Something new in place of a stop: on its day, or on another one where it is closed on that. */
export function takeItsPlace(task: Work, gone: Standing, next: FoundPlace): Outcome {
  const { plan, telling, words } = task;
  if (isBehind(gone, plan, telling))
    return { refused: words.say('place_behind', { place: gone.stop.name ?? '' }) };
  const left = { ...task, plan: { ...plan, days: withoutStop(plan, gone, task) } };
  const there = addPlace({ ...left, at: gone.at }, next);
  if ('plan' in there) return there;
  const others = [...plan.days.keys()]
    .filter((at) => at !== gone.at && !isOver(plan.days[at]!, telling))
    .sort((a, b) => visitsOf(plan.days[a]!).length - visitsOf(plan.days[b]!).length);
  for (const at of others) {
    const elsewhere = addPlace({ ...left, at }, next);
    if ('plan' in elsewhere) return elsewhere;
  }
  return there;
}
