import { entriesOf, rowOf } from '../../../trips/hours/dayEntries';
import type { Order } from '../../orders/order';
import { ownOf, says } from '../../orders/token';
import { visitsOf } from '../../plan';
import type { Understood } from '../message';

/** "Leave out the park", and then "can we have that time free?": the hours that it has left, and not an afternoon. */
export function freedTime(orders: Order[], { found, base, before, last }: Understood): Order[] {
  const [order, ...more] = orders;
  const said = ownOf(found.said.flat());
  const isDropped =
    !!last?.isDone && 'orders' in last.read && last.read.orders.every((one) => one.do === 'drop');
  const isThat = says(said, 'it') && !says(said, 'part', 'days', 'hour', 'length', 'there');
  if (order?.do !== 'free' || more.length || !before || !isDropped || !isThat) return orders;
  const stands = base.days.flatMap(visitsOf).map(rowOf);
  const gone = before.days.flatMap((day, at) =>
    entriesOf(day)
      .filter(({ stop, from }) => stop && from !== null && !stands.includes(rowOf(stop)))
      .map(({ from, to }) => ({ at, from: from!, to: to! })),
  );
  return gone.length
    ? gone.map(({ at, from, to }) => ({ do: 'free', days: [at], from, to }))
    : orders;
}
