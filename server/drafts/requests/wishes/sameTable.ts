import { isKitchen } from '../../orders/apply/eating/eatenLike';
import { isHouse } from '../../orders/apply/found';
import type { Meal, Order } from '../../orders/order';
import { says, type Token, ownOf } from '../../orders/token';
import type { Heard, Understood } from '../message';
import { namedIn } from './otherOne';

/** The meal that an order is about. */
export function mealOf(order: Order): Meal | undefined {
  if (order.do === 'eat') return order.meal;
  const [what] = order.do === 'put' ? order.what.slice(-1) : [];
  return typeof what === 'object' && 'meal' in what ? what.meal : undefined;
}

/** The last meal that the message before was about. */
export const tableLast = ({ last }: Pick<Heard, 'last'>): Order | undefined =>
  last && 'orders' in last.read ? last.read.orders.findLast((one) => !!mealOf(one)) : undefined;

const isOfDay = (order: Order, old: Order) => !order.days || `${order.days}` === `${old.days}`;

/** "A fish restaurant on Friday", and then "another one, please": that is for fish as well. */
function ofSameKitchen(order: Order, old: Order, { plan }: Understood): Order {
  const isMeant =
    order.do === 'eat' &&
    order.like === 'other' &&
    !order.instead &&
    old.do === 'eat' &&
    isKitchen(old.like) &&
    isOfDay(order, old) &&
    (order.meal ?? old.meal) === old.meal;
  const tables = old.do === 'eat' && old.meal ? namedIn(plan, [{ meal: old.meal }], old) : [];
  return isMeant && tables.length ? { ...old, instead: tables } : order;
}

/** "Lunch in a coffee house", and then "Café Central, then": they have it there. */
function atThatMeal(order: Order, old: Order): Order {
  const meal = mealOf(old);
  const [what, ...more] = order.do === 'put' && !order.instead && !order.near ? order.what : [];
  return order.do === 'put' && meal && isHouse(what) && !more.length && isOfDay(order, old)
    ? { do: 'put', what: [what, { meal }], days: old.days }
    : order;
}

/** "A tapas place on Friday", and then "somewhere in the Gothic Quarter": for tapas as well. */
function thatFoodNear(order: Order, old: Order): Order {
  const [what, ...more] = order.do === 'put' && order.near ? order.what : [];
  const isMeal = typeof what === 'object' && 'meal' in what && !more.length;
  const isKept = old.do === 'eat' && (isKitchen(old.like) || old.like === 'cheap');
  const isMeant = isMeal && isKept && isOfDay(order, old);
  return isMeant && order.do === 'put' ? { ...old, near: order.near } : order;
}

/** What a message leaves open of a table that the last one was about. */
export function ofSameTable(orders: Order[], message: Understood): Order[] {
  const { found, last } = message;
  const [old, ...more] = last && 'orders' in last.read ? last.read.orders : [];
  const tokens = found.said.flat();
  const own: Token[] = ownOf(tokens);
  const isOpen = !says(own, 'meal', 'dish', 'part', 'hour', 'also', 'add', 'before', 'after');
  if (!old || more.length || orders.length !== 1 || !isOpen) return orders;
  return orders.map((order) =>
    thatFoodNear(atThatMeal(ofSameKitchen(order, old, message), old), old),
  );
}
