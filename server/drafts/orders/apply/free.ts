import { entriesOf } from '../../../trips/hours/dayEntries';
import { isDone } from '../../doing/isDone';
import { cleared, hours, withPartFree } from '../../doing/freeHours';
import { freeAfter, freeBetween, freeFor, pauseOn, pauses } from '../../doing/keptFree';
import { beginLater } from '../../doing/laterStart';
import { withoutPlans } from '../../doing/withoutPlans';
import { isInTown } from '../../hours/atHour';
import { mealOf } from '../../hours/mealOf';
import { isSet } from '../../hours/whatStays';
import type { Outcome, Plan, Work } from '../../plan';
import type { Order } from '../order';
import { activityOn, withActivity } from './activity';
import { foundOn, isHouse } from './found';
import { daysOr, firstOf, onDays, onEach, refusedFor } from './working';

type Free = Extract<Order, { do: 'free' }>;

const NOON = 720;

function freeOn(order: Free, work: Work, at: number): Outcome {
  const { part, minutes, from, to, after } = order;
  const own = onDays(work, [at]);
  const hasEnd = minutes !== undefined || to !== undefined;
  const [before] = hasEnd && after ? foundOn(work.plan, after, [at]) : [];
  if (before?.entry.to != null) return freeAfter(before.entry, { to, minutes })(own);
  if (minutes !== undefined) {
    const during = part ?? 'afternoon';
    // A class may last until dinner.
    const isSo =
      !!order.activity && pauseOn(entriesOf(work.plan.days[at]!), minutes, pauses[during]);
    return isSo ? refusedFor(work, 'nothing_changed') : freeFor(minutes, during)(own);
  }
  if (from !== undefined) return freeBetween(from, to)(own);
  if (to !== undefined) return beginLater(own, to);
  if (after) {
    const ends = foundOn(work.plan, after, [at]).flatMap(({ entry }) => entry.to ?? []);
    if (ends.length)
      return cleared(work, at, (entry) => !mealOf(entry) && entry.from! >= Math.max(...ends));
    const isMeal = typeof after === 'object' && 'meal' in after;
    if (!isMeal) return refusedFor(work, 'which_stop');
    // Whoever has no dinner is free from then on all the same.
    return withPartFree(work, at, hours[after.meal === 'lunch' ? 'afternoon' : 'evening']);
  }
  if (!part) return withoutPlans(work, at);
  const isFree = () => withPartFree(work, at, hours[part]);
  // Who sleeps in sees the same later, as far as there is time.
  return part === 'forenoon' ? firstOf([() => beginLater(own, NOON), isFree]) : isFree();
}

/** Free hours of a day, with what they are for. */
function doneOn(order: Free, work: Work, at: number): Outcome {
  const freed = freeOn(order, work, at);
  const isFree = 'plan' in freed || isDone(freed.refused, work.words);
  if (!order.activity || !isFree) return freed;
  const before = 'plan' in freed ? freed.plan : work.plan;
  const plan = withActivity(order, { ...work, plan: before }, at);
  const isNew = plan !== before;
  const isThere = !isNew && !!activityOn(plan.days[at]!, order);
  const place = order.activity;
  return isNew
    ? { ...freed, plan }
    : isThere
      ? refusedFor(work, 'nothing_changed')
      : refusedFor(work, 'no_room_on', { day: at + 1, place });
}

/** "A rest after lunch, nothing until four": a day that has had its lunch doesn't begin at four. */
export function restingUntil(orders: Order[]): Order[] {
  const rest = orders.find((order) => order.do === 'free' && !!order.after && !order.minutes);
  const next = orders.find((order) => order.do === 'day' && (order.begins ?? 0) > NOON);
  if (rest?.do !== 'free' || next?.do !== 'day' || rest.days?.join() !== next.days?.join())
    return orders;
  return orders.flatMap((order) =>
    order === next ? [] : order === rest ? { ...rest, to: next.begins } : order,
  );
}

/** "The bridge at dawn", and then "nothing until ten": they are back by then, and still want to see it. */
export const backFromDawn = (orders: Order[], plan: Plan): Order[] =>
  orders.map((order): Order => {
    const [at, ...more] = (order.do === 'day' && order.days) || [];
    if (order.do !== 'day' || at === undefined || more.length || !isInTown(plan.days[at]!))
      return order;
    const out = entriesOf(plan.days[at]!).findLast(
      (one) => isSet(one) && one.from! < DAY_BEGINS && one.to! <= (order.begins ?? 0),
    );
    return out ? { do: 'free', days: [at], from: out.to!, to: order.begins } : order;
  });
const DAY_BEGINS = 540;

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

/** Whether an order is about dinner, or a restaurant for the evening. */
function isAboutDinner(order: Order): boolean {
  if (order.do === 'eat') return order.meal === 'dinner';
  if (order.do !== 'put') return false;
  return order.what.some((what) => {
    if (typeof what !== 'object') return false;
    if ('meal' in what) return what.meal === 'dinner';
    return isHouse(what) && order.when?.part === 'evening';
  });
}

/** "An early dinner, and no sights that evening": the evening is free but for the dinner. */
export const withDinnerKept = (orders: Order[]): Order[] =>
  orders.flatMap((order): Order[] => {
    const isEaten = orders.some(
      (one) => isAboutDinner(one) && one.days?.join() === order.days?.join(),
    );
    return order.do === 'free' && order.part === 'evening' && isEaten
      ? [order, { do: 'keep', what: [{ meal: 'dinner' }], days: order.days }]
      : [order];
  });

/** Time without plans: a day, a part of it, or some hours. */
export function free(order: Free, work: Work): Outcome {
  // "An hour's rest after the Prado": on its day
  const there = order.after ? foundOn(work.plan, order.after, null).map(({ at }) => at) : [];
  const on = daysOr(work, order.days) ?? (there.length ? [...new Set(there)] : null);
  return on ? onEach(work, on, (now, at) => doneOn(order, now, at)) : refusedFor(work, 'which_day');
}
