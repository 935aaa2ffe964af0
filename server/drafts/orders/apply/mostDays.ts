import { isDone } from '../../doing/isDone';
import { daysAt, type Outcome, type Work } from '../../plan';
import type { Order } from '../order';
import { foundOn } from './found';
import { lastingOn } from './stay';

/** The days on each of which an order wants the same; none where it is about one thing that stands anywhere. */
function daysOf(order: Order, work: Work): number[] {
  const all = order.days ?? daysAt({ ...work, at: null });
  if (order.do === 'day' || order.do === 'free') return all;
  if (order.do === 'stay')
    return all.filter((at) => order.what.some((one) => lastingOn(work.plan, one, [at]).length));
  if (order.do !== 'put' || order.when?.at === undefined) return [];
  const [meal, ...more] = order.what;
  if (typeof meal !== 'object' || !('meal' in meal) || more.length) return [];
  return order.days ?? all.filter((at) => foundOn(work.plan, meal, [at]).length);
}

/** An order that can't be carried out on each of its days, on those on which it can; the others are told of. */
export function onMostDays(
  order: Order,
  work: Work,
  carry: (order: Order, work: Work) => Outcome,
): Outcome {
  const whole = carry(order, work);
  const days = daysOf(order, work);
  if ('plan' in whole || isDone(whole.refused, work.words) || days.length < 2) return whole;
  let { plan } = work;
  const told: string[] = [];
  for (const at of days) {
    const outcome = carry({ ...order, days: [at] } as Order, { ...work, plan });
    if ('plan' in outcome) {
      plan = outcome.plan;
      told.push(...(outcome.told ?? []));
    } else if (!isDone(outcome.refused, work.words))
      told.push(work.words.say('day_stays', { day: at + 1 }));
  }
  return plan === work.plan ? whole : { plan, told };
}
