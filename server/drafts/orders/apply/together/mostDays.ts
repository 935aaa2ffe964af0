import { entriesOf, isSame } from '../../../../trips/hours/dayEntries';
import { isDone } from '../../../doing/isDone';
import { losesTrip } from '../../../hours/squeeze';
import { daysAt, type Outcome, type Plan, type Work } from '../../../plan';
import type { Order } from '../../order';
import { noted } from './askedHours';
import { foundOn } from '../found';
import { lastingOn } from '../stay';

/** The days on each of which an order wants the same; none where it is about one thing that stands anywhere. */
function daysOf(order: Order, work: Work): number[] {
  const all = order.days ?? daysAt({ ...work, at: null });
  if (order.do === 'day' || order.do === 'free') return all;
  if (order.do === 'stay')
    return all.filter((at) => order.what.some((one) => lastingOn(work.plan, one, [at]).length));
  if (order.do !== 'put') return [];
  // "Ice cream every day"
  const isEach = order.days && order.what.every((one) => typeof one === 'object' && 'kind' in one);
  if (isEach) return all;
  if (order.when?.at === undefined) return [];
  const [meal, ...more] = order.what;
  if (typeof meal !== 'object' || !('meal' in meal) || more.length) return [];
  return order.days ?? all.filter((at) => foundOn(work.plan, meal, [at]).length);
}

/** Nobody gives up the day out of town for an hour that is free on each day. */
const keepsTrips = (before: Plan, after: Plan, days: number[]) =>
  days.every((at) => {
    const now = entriesOf(after.days[at]!);
    return !losesTrip(
      entriesOf(before.days[at]!).filter((old) => !now.some((one) => isSame(one, old))),
    );
  });

/** An order that can't be carried out on each of its days, on those on which it can; the others are told of. */
export function onMostDays(
  order: Order,
  work: Work,
  carry: (order: Order, work: Work) => Outcome,
): Outcome {
  const whole = carry(order, work);
  const days = daysOf(order, work);
  const isSo = (outcome: Outcome) => 'refused' in outcome && isDone(outcome.refused, work.words);
  const isAll = 'plan' in whole && keepsTrips(work.plan, whole.plan, days);
  if (isAll || isSo(whole) || days.length < 2) return whole;
  let { plan } = work;
  const told: string[] = [];
  let isChanged = false;
  for (const at of days) {
    const isEach = order.do === 'day' && !order.days;
    const own = { ...order, days: [at], ...(isEach && { isEach }) } as Order;
    const outcome = carry(own, { ...work, plan });
    if ('plan' in outcome && keepsTrips(plan, outcome.plan, [at])) {
      isChanged = true;
      plan = outcome.plan;
      told.push(...(outcome.told ?? []));
    } else if (isSo(outcome)) plan = noted(own, plan);
    else told.push(work.words.say('day_stays', { day: at + 1 }));
  }
  return isChanged ? { plan, told } : whole;
}
