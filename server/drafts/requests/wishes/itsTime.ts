import { foundOn } from '../../orders/apply/found';
import type { Order } from '../../orders/order';
import { isAbout } from '../../orders/questionTopics';
import type { Wording } from '../message';

/** So much longer one likes to be anywhere, in minutes. */
const MOST = 90;

/** "No museum, use the time for Shinsaibashi", where they are that day already: they stay there as much longer. */
export const withItsTime = (orders: Order[], { text, language, plan }: Wording): Order[] =>
  orders.flatMap((order): Order | Order[] => {
    if (order.do !== 'put' || order.when || !isAbout(text, 'itsTime', language)) return order;
    const { what, instead = [], days } = order;
    const [now] = what.flatMap((one) => foundOn(plan, one, null));
    const [old] = instead.flatMap((one) => foundOn(plan, one, days));
    if (now?.entry.from == null || old?.entry.from == null || now.at !== old.at) return order;
    const by = Math.min(MOST, old.entry.to! - old.entry.from);
    return [
      { do: 'drop', what: instead, days },
      { do: 'stay', what, days: null, by },
    ];
  });
