import { foundOn } from '../orders/apply/found';
import type { Order, Read } from '../orders/order';
import type { Plan } from '../plan';

/** Whether something stood there that the last message has taken. */
const isTaken = (order: Order, before: Plan, plan: Plan) =>
  order.do === 'keep' &&
  !!order.what?.some(
    (what) =>
      foundOn(before, what, order.days).length > 0 && !foundOn(plan, what, order.days).length,
  );

/**
 * "Thursday evening free", and then "but we do want the dinner": all is to be done as it was said, except for that.
 * Null where nothing is to come back.
 */
export function keptAfterAll(
  orders: Order[],
  last: Read,
  before: Plan,
  plan: Plan,
): Order[] | null {
  const isOnlyKept = orders.length > 0 && orders.every((order) => isTaken(order, before, plan));
  return isOnlyKept && 'orders' in last ? [...last.orders, ...orders] : null;
}
