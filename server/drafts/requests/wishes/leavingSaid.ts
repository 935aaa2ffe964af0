import type { Order } from '../../orders/order';
import { DINNER } from '../../hours/askedHours';
import { isAbout } from '../../orders/questionTopics';
import { says, type Token } from '../../orders/token';
import type { Language } from '../../orders/wordsOf';

/** So long before they have to be at a station, an airport or the hotel, they leave for it; and so long it takes from there. */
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
  if (hour === undefined || more.length) return orders;
  const [isGoing, isHome, isComing] = (['leaving', 'hotel', 'coming'] as const).map((topic) =>
    isAbout(text, topic, language),
  );
  const isSaid = (at?: number): at is number =>
    at !== undefined && at % HALF_A_DAY === hour % HALF_A_DAY;
  return orders.map((order): Order => {
    if (order.do === 'day' && isSaid(order.ends)) {
      // Who comes home from dinner is on the way already.
      const isOnWay = isGoing || (isHome && order.ends <= DINNER);
      return isOnWay ? { ...order, ends: order.ends - WAY } : order;
    }
    // "The train gets in at ten, so start at eleven" has said when.
    if (order.do === 'day' && isSaid(order.begins) && isComing && !says(said, 'begin'))
      return { ...order, begins: order.begins + WAY };
    const isOpenEnd = order.do === 'free' && order.to === undefined && !order.minutes;
    return isGoing && isOpenEnd && isSaid(order.from)
      ? { ...order, from: order.from - WAY }
      : order;
  });
}
