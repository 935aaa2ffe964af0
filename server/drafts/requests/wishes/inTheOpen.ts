import type { Order, What } from '../../orders/order';
import { isAbout } from '../../orders/questionTopics';
import type { Wording } from '../message';

const isPark = (what: What) => typeof what === 'object' && 'kind' in what && what.kind === 'park';

/** "Something outside, the weather's gorgeous": a park, or whatever has no roof where all parks are planned. */
export const inTheOpen = (orders: Order[], { text, language }: Wording): Order[] =>
  orders.map((order) =>
    order.do === 'put' && order.what.some(isPark) && isAbout(text, 'outdoors', language)
      ? { ...order, what: order.what.map((one) => (isPark(one) ? { kind: 'outdoors' } : one)) }
      : order,
  );
