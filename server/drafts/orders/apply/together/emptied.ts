import { entriesOf } from '../../../../trips/hours/dayEntries';
import { notFull } from '../../../hours/askedHours';
import { minutesCut } from '../../../hours/noticed';
import { visitsOf, type Outcome, type Plan, type Work } from '../../../plan';
import type { Days, Order, Read, What } from '../../order';
import { apply } from '../apply';
import { foundOn, standingOf } from '../found';
import { inTurn } from '../working';
import { cameFor, stoodAt } from './asBefore';

type Put = Extract<Order, { do: 'put' }>;

/** What shall be there, and nobody says when or instead of what. */
const isOpenPut = (order: Order) =>
  order.do === 'put' && !order.days && !order.when && !order.instead;

/** "Skip the castle and see the tower instead", which stands in the plan already */
export const isThere = (order: Order, plan: Plan): boolean =>
  order.do === 'put' &&
  isOpenPut(order) &&
  order.what.every(
    (what) => typeof what === 'object' && 'place' in what && standingOf(plan, what.place),
  );

/** What shall go by its name: "the rest of Friday" is only known when all else is done. */
const isNamedDrop = (order: Order) =>
  order.do === 'drop' && order.what.every((what) => typeof what === 'object' && 'place' in what);

/** "See the tower", "begin at eleven", "and skip the castle": all else has the room of what goes. */
export function dropsFirst(orders: Order[]): Order[] {
  // "Friday off, and we leave on Saturday after lunch": what leaves Friday isn't on Saturday by then.
  const isLeaving = (order: Order) => order.do === 'day' && !!order.isLeaving;
  if (!orders.some((order) => order.do === 'drop' || isLeaving(order))) return orders;
  // "We leave at two, so an early lunch": else the day is over before it.
  const isFed = (order: Order) =>
    order.do === 'put' &&
    orders.some((one) => isLeaving(one) && one.days?.join() === order.days?.join()) &&
    order.what.every((what) => typeof what === 'object' && 'meal' in what);
  const turnOf = (order: Order) =>
    isFed(order) ? -2 : isLeaving(order) ? -1 : isNamedDrop(order) ? 0 : isOpenPut(order) ? 2 : 1;
  return [...orders].sort((one, other) => turnOf(one) - turnOf(other));
}

/** "Friday is too full, the museum on Saturday please": without the museum, Friday is calmer. */
export function calmerLast(orders: Order[]): Order[] {
  if (!orders.some(({ do: deed }) => deed === 'put')) return orders;
  const isCalmer = (order: Order) => order.do === 'ease' && order.like === 'calm';
  return [...orders.filter((order) => !isCalmer(order)), ...orders.filter(isCalmer)];
}

/** "Saturday should be the museum only", which is on another day: it comes to Saturday. */
export const withAllThatStays = (orders: Order[], plan: Plan): Order[] =>
  orders.flatMap((order): Order[] => {
    if (order.do !== 'drop' || order.days?.length !== 1 || !order.what.includes('all'))
      return [order];
    const { but = [], days } = order;
    const what = but.filter(
      (one) =>
        typeof one === 'object' &&
        !('meal' in one) &&
        // "One museum is plenty" wants no other one.
        !('count' in one) &&
        !foundOn(plan, one, days).length,
    );
    const isPut = orders.some((one) => one.do === 'put' && one.days?.join() === days.join());
    return what.length && !isPut ? [order, { do: 'put', what, days }] : [order];
  });

/** "Versailles on Wednesday, and skip whatever's there": that goes before, and finds no other day. */
export function clearedFirst(orders: Order[], plan: Plan): Order[] {
  const isComing = (what: What, days: Days) =>
    !foundOn(plan, what, days).length &&
    orders.some(
      (order) =>
        order.do === 'put' &&
        order.days?.join() === days?.join() &&
        order.what.some((one) => JSON.stringify(one) === JSON.stringify(what)),
    );
  const clearing = orders.flatMap((order) => {
    if (order.do !== 'drop' || !order.days || !order.what.includes('all')) return [];
    const stays = order.but?.filter((what) => !isComing(what, order.days)) ?? [];
    if (stays.length === (order.but?.length ?? 0)) return [];
    const but: What[] = [...stays, { meal: 'lunch' }, { meal: 'dinner' }];
    return { order, first: { ...order, but } };
  });
  return [
    ...clearing.map(({ first }) => first),
    ...orders.filter((order) => !clearing.some((one) => one.order === order)),
  ];
}

/** The only day from which something has been taken, from 0: what is put next takes its place. */
export function dayEmptied(before: Plan, after: Plan): number | null {
  const days = after.days.flatMap((day, at) =>
    visitsOf(day).length < visitsOf(before.days[at]!).length ? [at] : [],
  );
  return days.length === 1 ? days[0]! : null;
}

/**
 * The same by the last message, where that has only taken out what it names: "Santa Croce would be nice for that". A day
 * that was too much isn't filled again.
 */
export function emptiedBy(last: Read, before: Plan, plan: Plan): number | null {
  const isDropped =
    'orders' in last &&
    last.orders.every((order) => order.do === 'drop' && !order.what.includes('all'));
  const at = isDropped ? dayEmptied(before, plan) : null;
  return at === null ? null : (notFull(plan.days, [at])[0] ?? null);
}

/** What stands on another day, on the one that something has left for it. */
export function inItsPlace(order: Order, emptied: number | null, plan: Plan): Order {
  if (emptied === null || order.do !== 'put' || !isThere(order, plan)) return order;
  const isOnIt = order.what.some(
    (what) =>
      typeof what === 'object' &&
      'place' in what &&
      standingOf(plan, what.place, [emptied])?.at === emptied,
  );
  return isOnIt ? order : { ...order, days: [emptied] };
}

/**
 * "A garden instead of the castle", which has gone already: in the room that it has left, or in place of what the last
 * message has put there.
 */
export function inItsRoom(order: Order, emptied: number | null, work: Work): Order {
  if (order.do !== 'put' || !order.instead?.length) return order;
  const isGone = order.instead.every(
    (what) => typeof what === 'object' && !foundOn(work.plan, what, null).length,
  );
  const [old] = isGone ? order.instead.flatMap((what) => stoodAt(work, what) ?? []) : [];
  const instead = old && cameFor(old, work);
  if (instead?.length) return { ...order, instead };
  const at = emptied ?? old?.at;
  return isGone && at !== undefined
    ? { ...order, instead: undefined, days: order.days ?? [at] }
    : order;
}

/** So many minutes less nobody minds at the others of a day for what is new to it. */
const LESS = 30;
const isHurried = (before: Plan, after: Plan, at: number): boolean =>
  minutesCut(entriesOf(before.days[at]!), entriesOf(after.days[at]!)) > LESS;

/** "Put the castle back": on its day, and a table for its meal, if there is room for it; else in what has been emptied. */
function backOn(order: Put, emptied: number | null, work: Work): Outcome | null {
  const ways = order.what.map((what) => {
    const old = typeof what === 'object' && 'place' in what ? stoodAt(work, what) : null;
    const meal = !order.when && old?.entry.meal;
    const when = meal && ({ part: meal === 'dinner' ? 'evening' : 'afternoon' } as const);
    const own = { ...order, what: [what], ...(when && { when }) };
    return { at: old?.at ?? emptied, own, isBack: !!old };
  });
  if (ways.every(({ at }) => at === null)) return null;
  return inTurn(
    work,
    ways.map(({ at, own, isBack }) => (now) => {
      const there = at === null ? null : apply({ ...own, days: [at] }, now);
      const isThere = there && 'plan' in there && (isBack || !isHurried(now.plan, there.plan, at!));
      return isThere ? there : apply({ ...own, when: order.when }, now);
    }),
  );
}

/** "Skip the castle and add a garden": in the room that the castle leaves, or else wherever there is some. */
export function applyAfter(order: Order, emptied: number | null, work: Work): Outcome {
  // "Skip the hill, we want to rest": what has gone has made the day calmer.
  const isCalmer = order.do === 'ease' && order.like === 'calm' && emptied !== null;
  if (isCalmer && (order.days ?? [emptied]).join() === `${emptied}`) return { plan: work.plan };
  // "And fill the gap with something"
  if (order.do === 'ease' && order.like === 'full' && !order.days && emptied !== null)
    return apply({ ...order, days: [emptied] }, work);
  const isNew =
    order.do === 'put' &&
    !order.days &&
    !order.instead &&
    order.what.every(
      (what) =>
        typeof what === 'object' &&
        ('place' in what ? !standingOf(work.plan, what.place) : 'kind' in what && !what.nth),
    );
  // "And a coffee after the church": where that is.
  const isBeside = isNew && (!!order.near || typeof order.when?.beside?.what === 'object');
  if (!isNew || isBeside) return apply(order, work);
  return backOn(order, emptied, work) ?? apply(order, work);
}
