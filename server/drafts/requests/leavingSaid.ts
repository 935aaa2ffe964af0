import type { Order } from '../orders/order';
import { isAbout } from '../orders/questionTopics';
import type { Token } from '../orders/token';
import type { Language } from '../orders/wordsOf';

/** So long before they have to be at a station, or an airport, they leave for it. */
const WAY = 30;
const HALF_A_DAY = 720;

/**
 * "At the station at three on Friday, so finish before": the day is over early enough to get there. An hour that is
 * nowhere in the message has been counted back already.
 */
export function leavingInTime(
  text: string,
  language: Language,
  said: Token[],
  orders: Order[],
): Order[] {
  const hours = said.flatMap(({ is, value }) =>
    is === 'hour' ? (value as { at: number }).at : [],
  );
  const [hour, ...more] = hours;
  // "Done by three, as our train leaves at five" has said both.
  if (hour === undefined || more.length || !isAbout(text, 'leaving', language)) return orders;
  const isSaid = (at?: number): at is number =>
    at !== undefined && at % HALF_A_DAY === hour % HALF_A_DAY;
  return orders.map((order): Order => {
    if (order.do === 'day' && isSaid(order.ends)) return { ...order, ends: order.ends - WAY };
    const isOpenEnd = order.do === 'free' && order.to === undefined && !order.minutes;
    return isOpenEnd && isSaid(order.from) ? { ...order, from: order.from - WAY } : order;
  });
}
