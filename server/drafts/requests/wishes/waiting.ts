import { foundOn } from '../../orders/apply/found';
import type { Order } from '../../orders/order';
import type { Understood } from '../message';

/** An order that its day has no room for, where that is what they were told. */
export function waitingFor(order: Order | undefined, refused: string, { words }: Understood) {
  const [what] = order?.do === 'put' ? order.what : [];
  const [at] = order?.days ?? [];
  if (!order || typeof what !== 'object' || !('place' in what) || at === undefined) return null;
  const full = words.say('no_room_on', { place: what.place.name, day: at + 1 });
  return refused === full ? order : null;
}

/** "Day 3 has no room for the beach. Remove something there", and then "Montserrat goes": there is room for it now. */
export function withWaiting({ last, plan }: Understood, orders: Order[]): Order[] {
  const { waiting } = last ?? {};
  const isRoom = (order: Order) =>
    order.do === 'drop' &&
    order.what.some((one) => one !== 'all' && foundOn(plan, one, waiting!.days).length > 0);
  return waiting && orders.length && orders.every(isRoom) ? [...orders, waiting] : orders;
}
