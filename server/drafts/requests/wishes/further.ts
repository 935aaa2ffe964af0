import type { Order, Read } from '../../orders/order';
import { isAbout } from '../../orders/questionTopics';
import { isWhat, says } from '../../orders/token';
import type { Heard } from '../message';

/** What an order changes, and by how many minutes: "later" says no number, and what has an hour isn't changed by any. */
function shiftOf(order: Order): { what: string; by?: number; isShift: boolean } | null {
  if (order.do === 'day') {
    const edge = order.edge ?? (order.begins === undefined ? 'end' : 'begin');
    return { what: edge, by: order.by, isShift: !!order.edge };
  }
  // "That's a bit much, something cheaper": than where they eat by now.
  if (order.do === 'eat') return { what: `eat ${order.days}`, isShift: order.like === 'cheap' };
  if (order.do !== 'put' && order.do !== 'stay') return null;
  const by = order.do === 'put' ? order.when?.by : order.by;
  return { what: order.do + JSON.stringify(order.what), by, isShift: by !== undefined };
}

/**
 * "Dinner at eight", and then "half an hour later"; "longer", and then "even longer": that goes on from what the last
 * message has made of the plan, where "an hour later", and then "no, two" takes its place. "Another half hour" doesn't.
 */
export function isFurther(
  now: Read,
  last: Read,
  { text, language }: Pick<Heard, 'text' | 'language'>,
): boolean {
  if (!('orders' in now) || !('orders' in last)) return false;
  // "A later start on Thursday and Friday", and then "only on Friday"
  if (says(now.said.flat(), 'only') && says(now.said.flat(), 'days')) return false;
  const before = last.orders.flatMap((order) => shiftOf(order) ?? []);
  // "The cathedral, not the convent" says again that lunch is to be longer.
  const isNew = (order: Order) =>
    !last.orders.some((old) => JSON.stringify(old) === JSON.stringify(order));
  // "The arch out, longer in the Louvre", and then "put the arch back": the Louvre is only said again.
  const isLess = now.orders.length < last.orders.length && !now.orders.some(isNew);
  if (isLess && now.said.flat().some(isWhat)) return false;
  const orders = now.orders.some(isNew) ? now.orders.filter(isNew) : now.orders;
  const isMore = isAbout(text, 'stillMore', language);
  return orders.some((order) => {
    const shift = shiftOf(order);
    const old = before.find(({ what }) => what === shift?.what);
    return !!shift?.isShift && !!old && (!old.isShift || old.by === shift.by || isMore);
  });
}
