import { isUntilMeal } from '../../orders/making/freeOrder';
import type { Order } from '../../orders/order';
import { isAbout, type Topic } from '../../orders/questionTopics';
import type { Token } from '../../orders/token';
import type { Language } from '../../orders/wordsOf';

/** So long a nap takes, with the way to the hotel and back. */
const A_NAP = 90;

/**
 * "Back to the hotel for a nap after lunch", "a break in the afternoon", and not "nothing after lunch": nobody sleeps until
 * dinner. "Rest on Friday afternoon" may well be all of it, and "a rest on Friday" is no day off.
 */
export function forANap(
  orders: Order[],
  said: Token[],
  { text, language }: { text: string; language: Language },
): Order[] {
  const free = said.filter(({ is }) => is === 'free');
  const isOnly = (...topics: Topic[]) =>
    free.length > 0 &&
    free.every((one) => topics.some((topic) => isAbout(one.said, topic, language)));
  const [isNap, isRest] = [isOnly('nap'), isOnly('nap', 'rest')];
  // "A rest on Tuesday", and not "a rest day"
  const isWhile =
    isAbout(text, 'aWhile', language) &&
    !said.some(({ is }, at) => is === 'day' && said[at - 1]?.is === 'free');
  if (isUntilMeal(said)) return orders;
  return orders.map((order) => {
    if (order.do !== 'free' || order.minutes || order.from || order.to) return order;
    if (isWhile && !order.after && (!order.part || order.part === 'afternoon'))
      return { ...order, minutes: A_NAP };
    const isShort = order.after ? isRest && !order.part : isNap && order.part === 'afternoon';
    return isShort ? { ...order, minutes: A_NAP } : order;
  });
}
