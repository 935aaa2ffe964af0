import type { Plan } from '../../../plan';
import type { Days, Order, Place, What, When } from '../../order';
import { standingOf } from '../found';

type Put = Extract<Order, { do: 'put' }>;

const placeOf = (what: What | undefined): Place | null =>
  typeof what === 'object' && 'place' in what ? what.place : null;

/** The one place that an order puts at another time, without another day. */
const movedBy = (order: Order): Place | null =>
  order.do === 'put' && order.when && !order.days && !order.instead && order.what.length === 1
    ? placeOf(order.what[0])
    : null;

const isSame = (one: Place | null, other: Place | null) =>
  !!one && !!other && one.key === other.key && one.name === other.name;

/** "The tavern after the vineyards", which is new: on the day of those. */
export function dayBeside(plan: Plan, { beside }: When = {}): Days {
  const other = placeOf(beside?.what);
  const at = other ? standingOf(plan, other)?.at : undefined;
  return at === undefined ? null : [at];
}

/**
 * "The tower at three, and the castle before it": whoever says an hour for the one means the day on which it is, also
 * where the castle stood on another one. "The castle first, and then the tower" is about the day of both.
 */
export function onOneDay(order: Order, orders: Order[], plan: Plan): Order {
  const own = movedBy(order);
  const on = own && standingOf(plan, own)?.at;
  if (typeof on !== 'number') return order;
  const other = placeOf((order as Put).when!.beside?.what);
  if (other) {
    const isTimed = orders.some((one) => one !== order && isSame(movedBy(one), other));
    const there = isTimed ? standingOf(plan, other)?.at : undefined;
    return there === undefined ? order : { ...order, days: [there] };
  }
  const isOfBoth = orders.some((one) => {
    const next = movedBy(one);
    const isBeside = !!next && isSame(placeOf((one as Put).when!.beside?.what), own);
    return isBeside && standingOf(plan, next)?.at === on;
  });
  return isOfBoth ? { ...order, days: [on] } : order;
}
