import type { Work } from '../../../plan';
import type { Order, What } from '../../order';
import { apply } from '../apply';
import { foundOn, standingOf } from '../found';
import { isPut } from '../isPut';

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

/** "Swap the castle for the aquarium", of which only one is planned: the other takes its place. */
function inPlaceOf(order: Order, { plan }: Work): Order {
  if (order.do !== 'swap' || order.what?.length !== 2) return order;
  const isPlanned = (what: What) => foundOn(plan, what, null).length > 0;
  const instead = order.what.filter(isPlanned);
  const what = order.what.filter((one) => !isPlanned(one));
  const isPlace = what.every((one) => typeof one === 'object' && 'place' in one);
  return instead.length === 1 && isPlace ? { do: 'put', what, instead, days: order.days } : order;
}

/** "The palace on Saturday and the museum on Wednesday": where each stands on the day of the other, they change places. */
export function exchanged(said: Order[], work: Work): Order[] {
  const orders = said.map((order) => inPlaceOf(order, work));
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
