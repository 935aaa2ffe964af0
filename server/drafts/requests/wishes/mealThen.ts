import { foundOn } from '../../orders/apply/found';
import type { Order } from '../../orders/order';
import { says } from '../../orders/token';
import type { Wording } from '../message';

const AFTERNOON = 1020;

/** "Can we eat before the show?": that is dinner, where it begins in the evening. */
export const mealThen = (orders: Order[], { said, plan }: Wording): Order[] =>
  says(said, 'meal')
    ? orders
    : orders.map((order) => {
        const [what] = order.do === 'put' ? order.what : [];
        const isLunch = typeof what === 'object' && 'meal' in what && what.meal === 'lunch';
        const beside = order.do === 'put' ? order.when?.beside?.what : undefined;
        const [there] = isLunch && beside ? foundOn(plan, beside, order.days) : [];
        return order.do === 'put' && (there?.entry.from ?? 0) >= AFTERNOON
          ? { ...order, what: [{ meal: 'dinner' }] }
          : order;
      });
