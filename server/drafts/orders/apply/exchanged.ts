import type { Work } from '../../plan';
import type { Order } from '../order';
import { apply } from './apply';
import { standingOf } from './found';
import { isPut } from './isPut';

type Put = Extract<Order, { do: 'put' }>;

/** The one place that an order puts on a day, from another one. */
function movedBy(order: Order, { plan }: Work) {
  if (order.do !== 'put' || order.instead || order.near || order.days?.length !== 1) return null;
  const [what, ...more] = order.what;
  if (more.length || typeof what !== 'object' || !('place' in what)) return null;
  const from = standingOf(plan, what.place)?.at;
  const [to] = order.days;
  return from === undefined || from === to ? null : { order, what, from, to };
}

/** "The palace on Saturday and the museum on Wednesday": where each stands on the day of the other, they change places. */
export function exchanged(orders: Order[], work: Work): Order[] {
  const moves = orders.flatMap((order) => movedBy(order, work) ?? []);
  const [one, other] = moves;
  if (!one || !other || moves.length > 2 || one.from !== other.to || one.to !== other.from)
    return orders;
  const swap: Order = { do: 'swap', what: [one.what, other.what], days: null };
  const outcome = apply(swap, { ...work, at: null });
  const isSo = (order: Put) =>
    'plan' in outcome && isPut(order, work.plan, outcome.plan, work.telling.month);
  return isSo(one.order) && isSo(other.order)
    ? orders.flatMap((order) => (order === one.order ? swap : order === other.order ? [] : order))
    : orders;
}
