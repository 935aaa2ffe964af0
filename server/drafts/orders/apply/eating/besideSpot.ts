/*
 * Takes an outcome that has put a meal on a single day and measures the detour to its table.
 * Beyond FAR, it puts the meal again on either side of the spot and keeps the shorter way, or
 * hands back the outcome as it came.
 */
import { entriesOf } from '../../../../trips/hours/dayEntries';
import { detourFor } from '../../../hours/detour';
import { mealOf } from '../../../hours/mealOf';
import { keysOn, type Outcome, type Plan, type Work } from '../../../plan';
import type { Meal, What } from '../../order';
import { foundOn } from '../found';
import { putMeal } from './putMeal';

/** In kilometres. */
const FAR = 2;
const sides = ['after', 'before'] as const;

/** "Lunch near the Peak", which they see later: nobody goes there twice, if the day can be turned for that. */
export function besideSpot(
  work: Work,
  put: Outcome,
  { meal, near, on }: { meal: Meal; near: What | 'hotel'; on: number[] },
): Outcome {
  const [at, ...more] = on;
  if (!('plan' in put) || at === undefined || more.length || near === 'hotel') return put;
  if (!foundOn(work.plan, near, [at]).length) return put;
  const tableOn = ({ days }: Plan) => entriesOf(days[at]!).find((one) => mealOf(one) === meal);
  const wayOf = (plan: Plan) => {
    const table = tableOn(plan);
    // A meal without a table counts as no detour, so that plan is left alone below.
    return table ? detourFor(table, entriesOf(plan.days[at]!)) : 0;
  };
  if (wayOf(put.plan) <= FAR) return put;
  const own = keysOn(put.plan.days[at]!);
  const [best] = sides
    .flatMap((side) => {
      const turned = putMeal({ ...work, plan: put.plan }, meal, [at], {
        beside: { side, what: near },
      });
      // A turn that loses any key the day had is dropped, however short its way.
      const isWhole =
        'plan' in turned && own.every((key) => keysOn(turned.plan.days[at]!).includes(key));
      return isWhole ? [{ plan: turned.plan, way: wayOf(turned.plan) }] : [];
    })
    .sort((one, other) => one.way - other.way);
  // Ways of 2.4 and 1.2 give the second; with 2.4 and 2.1 nothing is turned.
  return best && best.way <= FAR ? { ...put, plan: best.plan } : put;
}
