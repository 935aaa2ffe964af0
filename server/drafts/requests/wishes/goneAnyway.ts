import type { Carried } from '../../orders/apply/together/carryOut';
import type { Order } from '../../orders/order';
import { isAbout } from '../../orders/questionTopics';
import { isSight, says } from '../../orders/token';
import { isDone } from '../../doing/isDone';
import { carryOutMessage } from '../carryOutMessage';
import type { Understood } from '../message';

/** "No museums on Friday", "we saw the palace last time": that goes, whatever there is in its place. */
export const isGoneAnyway = ({ found, text, language }: Understood): boolean =>
  isAbout(text, 'seenBefore', language) ||
  found.said.some((part) => part.some(isSight) && says(part, 'no', 'not', 'drop'));

interface Done {
  orders: Order[];
  done: Carried;
}

/**
 * The orders of a message carried out. Where nothing can take the place of what they don't want, that goes all the same,
 * and the other is at another hour of its day, or they hear why not.
 */
export function carryOutAnyway(message: Understood, orders: Order[]): Done {
  const done = carryOutMessage(message, orders);
  const [put, ...others] = orders;
  const isLost = 'refused' in done && !isDone(done.refused, message.words);
  if (!isLost || put?.do !== 'put' || !put.instead || others.length || !isGoneAnyway(message))
    return { orders, done };
  const { instead, ...rest } = put;
  const apart: Order[] = [{ do: 'drop', what: instead, days: put.days }, rest];
  const left = carryOutMessage(message, apart);
  return 'told' in left ? { orders: apart, done: left } : { orders, done };
}
