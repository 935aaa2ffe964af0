import type { Order, Part } from './order';
import type { Made } from './orderOf';
import type { Told } from './readParts';
import type { SeenPlan } from './seenPlan';

/** "We're invited on Monday evening, so no table" */
const isOfPart = (order: Order): order is Order & { part?: Part } =>
  order.do === 'ease' ||
  order.do === 'free' ||
  (order.do === 'drop' && order.what.includes('tables'));
/** What is only taken away is known by its name. */
const isStanding = (order: Order) =>
  order.do === 'drop' && order.what.some((what) => typeof what === 'object' && 'place' in what);
/** Every day has a lunch: "and dinner at eight" is about the day before. */
const isMeal = (order: Order) =>
  order.do === 'put' && order.what.some((what) => typeof what === 'object' && 'meal' in what);
const ofTrip = ['refuse', 'trip', 'undo'];

/** An order that names no day is about the last one that was named, and "the rest" about all others. */
export function withDays(
  made: Made[],
  { days: all }: SeenPlan,
  told: Told,
  before: number[] | null,
): Order[] {
  const orders = made.map(({ order }) => order);
  const named = orders.flatMap(({ days }) => days ?? []);
  return made.map(({ order, isRest }, at) => {
    if (isRest && !order.days)
      return { ...order, days: [...all.keys()].filter((day) => !named.includes(day)) };
    if (order.days || ofTrip.includes(order.do) || isStanding(order)) return order;
    const known =
      orders.slice(0, at).findLast(({ days }) => days) ?? orders.slice(at).find(({ days }) => days);
    const part = !known && told.part && isOfPart(order) && !order.part ? { part: told.part } : {};
    const days = known?.days ?? told.days ?? (isMeal(order) ? before : null);
    return { ...order, ...part, days } as Order;
  });
}

const edgeOf = (order: Extract<Order, { do: 'day' }>) =>
  order.edge ?? (order.begins === undefined ? 'end' : 'begin');

/** "We want to see the castle, on Tuesday please": the second says all of the first, and more. */
function saysLess(one: Order, other: Order): boolean {
  if (one.do !== 'put' || other.do !== 'put' || one.when || one.instead) return false;
  const isSame = JSON.stringify(one.what) === JSON.stringify(other.what);
  return isSame && (!one.days || one.days.join() === other.days?.join());
}

/** Who complains first and then says what to do has said one thing, and of two hours the last counts. */
export function once(orders: Order[]): Order[] {
  const keyOf = (order: Order) =>
    JSON.stringify(order.do === 'day' ? [order.days, edgeOf(order)] : order);
  return orders.filter(
    (one, at) =>
      !orders.slice(at + 1).some((other) => keyOf(other) === keyOf(one) || saysLess(one, other)),
  );
}
