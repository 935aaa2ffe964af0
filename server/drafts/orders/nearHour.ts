import type { Order } from './order';
import type { Token } from './token';
import { NOON, type Hour } from './when';

const [late, forenoon, latest] = [1260, 660, 1320];

/**
 * "Finish by eleven, our train is at twelve" is in the morning, and "we land at two, nothing before five" in the
 * afternoon: an hour that only tells why says which half of the day is meant.
 */
export function nearHour(order: Order, tokens: Token[], told: Hour | undefined): Order {
  const hour = tokens.find(({ is }) => is === 'hour')?.value as Hour | undefined;
  if (order.do !== 'day' || !told || !hour || hour.isExact) return order;
  const at = told.isExact || told.at >= forenoon - 180 ? told.at : told.at + NOON;
  const { begins, ends } = order;
  const isEarly = ends !== undefined && ends >= late && at >= forenoon && ends - NOON < at;
  if (isEarly && ends > at) return { ...order, ends: ends - NOON };
  const isLater = begins !== undefined && begins < at && begins + NOON > at;
  return isLater && begins + NOON < latest ? { ...order, begins: begins + NOON } : order;
}
