import type { Order } from './order';
import type { SeenPlan } from './seenPlan';
import type { Token } from './token';
import { NOON, type Hour } from './when';

const [late, forenoon, latest, evening] = [1260, 660, 1320, 1020];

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

/** "Finish by eleven" on a day that is over in the afternoon is in the morning. */
export function onShortDay(order: Order, tokens: Token[], { days }: SeenPlan): Order {
  const isExact = tokens.some(({ is, value }) => is === 'hour' && (value as Hour).isExact);
  if (order.do !== 'day' || !order.days || isExact || (order.ends ?? 0) < late) return order;
  const hours = order.days.flatMap((on) =>
    [...days[on]!.stops, ...days[on]!.meals].flatMap(({ at }) => at ?? []),
  );
  const isShort = hours.length > 0 && hours.every((at) => at < evening);
  return isShort ? { ...order, ends: order.ends! - NOON } : order;
}
