import { sleptIn } from '../../../planner/days/planDays';
import { entriesOf } from '../../../trips/hours/dayEntries';
import { isDone } from '../../doing/isDone';
import { firstHour } from '../../hours/dayItems';
import { noticedOn } from '../../hours/noticed';
import { daysAt, todayIn, type Work } from '../../plan';
import type { Order } from '../order';
import { apply } from './apply';

/** "Two free hours for shopping": on the day that has them already, or else on which the least changes for them. */
export function onItsDay(order: Order, work: Work): Order {
  const isAnyDay = (order.do === 'free' || order.do === 'day') && order.isOnce && !order.days;
  if (!isAnyDay || todayIn(work.plan, work.telling) >= 0) return order;
  const { days } = work.plan;
  const all = daysAt({ ...work, at: null });
  // On the day they arrive, nobody gets up early anyway.
  const early = all.filter((at) => firstHour(entriesOf(days[at]!)) < sleptIn);
  const [best] = (order.do === 'day' && early.length ? early : all)
    .flatMap((at) => {
      const outcome = apply({ ...order, days: [at] }, work);
      if ('plan' in outcome) return { at, cost: noticedOn(days, outcome.plan.days) };
      return isDone(outcome.refused, work.words) ? { at, cost: 0 } : [];
    })
    .sort((one, other) => one.cost - other.cost);
  return best ? { ...order, days: [best.at] } : order;
}
