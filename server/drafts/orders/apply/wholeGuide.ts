import { entriesOf } from '../../../trips/hours/dayEntries';
import { isDone } from '../../doing/isDone';
import { dearTables } from '../../doing/tablesTold';
import type { Outcome, Plan, Work } from '../../plan';
import type { Order } from '../order';

/** Something of a kind, or a kitchen: which one, the guide has to know. */
const isSought = (order: Order) =>
  order.do === 'eat' ||
  (order.do === 'ease' && order.like === 'indoors') ||
  (order.do === 'put' && order.what.some((what) => typeof what === 'object' && 'kind' in what));

/** Meals for which no table is planned. */
const openMeals = ({ days }: Plan) =>
  days.flatMap(entriesOf).filter(({ is, stop }) => is === 'meal' && !stop).length;

/** Plans are made of the best of the guide, and that comes first. The rest of it is for what can't be had there. */
export function inWholeGuide(order: Order, work: Work, carry: (work: Work) => Outcome): Outcome {
  const outcome = carry(work);
  if (!isSought(order)) return outcome;
  const isFound =
    'refused' in outcome
      ? isDone(outcome.refused, work.words)
      : openMeals(outcome.plan) <= openMeals(work.plan);
  const isDear = (one: Outcome) =>
    order.do === 'eat' &&
    order.like !== 'good' &&
    'plan' in one &&
    one.plan.days.some((day, at) => dearTables(work, work.plan.days[at]!, day).length > 0);
  if (isFound && !isDear(outcome)) return outcome;
  const wider = carry({ ...work, isWide: true });
  if ('refused' in wider) return 'refused' in outcome ? wider : outcome;
  if (isFound) return isDear(wider) ? outcome : wider;
  return 'refused' in outcome || openMeals(wider.plan) < openMeals(outcome.plan) ? wider : outcome;
}
