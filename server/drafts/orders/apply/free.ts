import { freeBetween, freeFor } from '../../doing/askedDays';
import { entriesOf } from '../../../trips/hours/dayEntries';
import { cleared, hours, withPartFree } from '../../doing/freeHours';
import { beginLater } from '../../doing/laterStart';
import { mealBehind, pauseBeside } from '../../doing/pauseBeside';
import { withoutPlans } from '../../doing/withoutPlans';
import { mealOf } from '../../hours/arrange';
import type { Outcome, Work } from '../../plan';
import type { Order } from '../order';
import { foundOn } from './found';
import { daysOr, firstOf, onDays, onEach, refusedFor } from './working';

type Free = Extract<Order, { do: 'free' }>;

function freeOn(order: Free, work: Work, at: number): Outcome {
  const { part, minutes, from, to, after } = order;
  const own = onDays(work, [at]);
  const entries = entriesOf(work.plan.days[at]!);
  const behind = from !== undefined && to !== undefined && mealBehind(entries, to);
  if (behind)
    return firstOf([
      () => pauseBeside(work, at, behind, 'before', to - from),
      () => freeBetween(from, to)(own),
    ]);
  const [before] = minutes !== undefined && after ? foundOn(work.plan, after, [at]) : [];
  if (before?.entry.to != null) return pauseBeside(work, at, before.entry, 'after', minutes!);
  if (minutes !== undefined) return freeFor(minutes, part ?? 'afternoon')(own);
  if (from !== undefined && to !== undefined) return freeBetween(from, to)(own);
  if (from !== undefined) return cleared(work, at, (entry) => entry.to! > from, false);
  if (to !== undefined) return beginLater(own, to);
  if (after) {
    const ends = foundOn(work.plan, after, [at]).flatMap(({ entry }) => entry.to ?? []);
    return ends.length
      ? cleared(work, at, (entry) => !mealOf(entry) && entry.from! >= Math.max(...ends), false)
      : refusedFor(work, 'which_stop');
  }
  return part ? withPartFree(work, at, hours[part]) : withoutPlans(work, at);
}

/** So long a rest is that costs no more than one thing. */
const REST = 60;

/** "Take one thing out, so that we can rest after lunch": one of the afternoon, and no more for the rest. */
export function restingAfter(orders: Order[]): Order[] {
  const isRest = (order: Order) => order.do === 'free' && !!order.after && !order.minutes;
  const isCalmer = orders.some((order) => order.do === 'ease' && order.like === 'calm');
  if (!isCalmer || !orders.some(isRest)) return orders;
  return orders.map((order): Order => {
    if (order.do === 'free' && isRest(order)) return { ...order, minutes: REST };
    const isOneLess = order.do === 'ease' && order.like === 'calm';
    return isOneLess ? { ...order, part: order.part ?? 'afternoon' } : order;
  });
}

/** Time without plans: a day, a part of it, or some hours. */
export function free(order: Free, work: Work): Outcome {
  const on = daysOr(work, order.days);
  return on ? onEach(work, on, (now, at) => freeOn(order, now, at)) : refusedFor(work, 'which_day');
}
