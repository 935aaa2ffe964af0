import type { Plan, Work } from '../../../plan';
import type { Order } from '../../order';
import type { Carried } from './carryOut';
import { isPut } from '../isPut';

type Put = Extract<Order, { do: 'put' }>;

/** What has an hour of its own, or a place that has a day or a part of it. */
const isFixed = ({ when = {}, days, what }: Put): boolean =>
  when.at !== undefined ||
  (!when.beside &&
    (!!when.part || days?.length === 1) &&
    what.every((one) => typeof one === 'object' && 'place' in one));

/**
 * "The dome after lunch, and the museum in the morning": what finds no room behind another one may before it. And
 * "the Forum at eleven, lunch at one": what a later order has moved away from its hour comes last, or to nothing.
 */
export function inEitherTurn(
  orders: Order[],
  work: Work,
  carry: (orders: Order[]) => Carried,
): Carried {
  const carried = carry(orders);
  const puts = orders.filter((order): order is Put => order.do === 'put');
  if (puts.length < 2) return carried;
  const isSo = (order: Put, { plan }: { plan: Plan }) =>
    isPut(order, work.plan, plan, work.telling.month);
  const refused = work.words.say('not_as_asked', {});
  const without = (one: Order) => orders.filter((order) => order !== one);
  if ('told' in carried) {
    const lost = puts.find((order) => isFixed(order) && !isSo(order, carried));
    if (!lost) return inTheirOrder();
    const other = carry([...without(lost), lost]);
    if ('refused' in other || puts.every((order) => isSo(order, other))) return other;
    return { ...carried, undone: [{ order: lost, refused }] };
  }
  const { order: late } = carried;
  if (!late || !orders.includes(late) || puts.length < orders.length) return carried;
  const other = carry([late, ...without(late)]);
  return 'told' in other && puts.every((order) => isSo(order, other)) ? other : carried;

  /** "The boat after the market, and then the park": where that puts the boat before the market, the park waits. */
  function inTheirOrder(): Carried {
    const last = puts.at(-1)!;
    const isTurned = (order: Put) =>
      !!order.when?.beside && !isSo(order, carried as { plan: Plan });
    if (!puts.some(isTurned) || isTurned(last)) return carried;
    const other = carry(without(last));
    const isBetter = 'told' in other && puts.every((order) => order === last || isSo(order, other));
    return isBetter ? { ...other, undone: [{ order: last, refused }] } : carried;
  }
}
