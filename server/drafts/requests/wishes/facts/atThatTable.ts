import { isHouse } from '../../../orders/apply/found';
import type { Meal, Order } from '../../../orders/order';
import type { Fact } from './fact';
import { isHeardAs, isOfMeal, isOn, withoutHeard } from './heardAs';

/** "My parents join us for dinner at Plachutta at seven" */
export const isAtTable = (order: Order): boolean => order.do === 'put' && order.what.some(isHouse);

/** "A table at Lulu at eight": they have that meal there, and nothing else then. */
export function atTheirTable(orders: Order[], fact: Fact): Order[] {
  const { on, at, to, meal, house } = fact;
  const isSo = (order: Order) =>
    isOn(order, fact) && (isOfMeal(order, meal!) || isMealGone(order, meal!));
  const rest = withoutHeard(orders, fact).filter((order) => !isSo(order));
  const when = { at, isBooked: true } as const;
  const seat = { days: [on], what: [{ meal: meal! }] };
  const stay: Order[] = to ? [{ do: 'stay', ...seat, minutes: to - at, isThen: true }] : [];
  return [...rest, { do: 'put', ...seat, when, house }, ...stay];
}
/** "So no restaurant that night" */
const isMealGone = (order: Order, meal: Meal): boolean =>
  order.do === 'drop' &&
  order.what.every((what) => what === 'tables' || (typeof what === 'object' && 'meal' in what)) &&
  JSON.stringify(order.what).includes(meal);

/** "A table at seven": that meal is then, wherever it is, unless it was heard so. */
export function seated(orders: Order[], fact: Fact): Order[] {
  const { on, at, meal, place } = fact;
  const isOwn = (order: Order) => isOn(order, fact) && isOfMeal(order, meal!);
  // "At La Degustation at eight": there, and not only then.
  if (place && !JSON.stringify(orders).includes(`"${place.key}"`)) {
    const rest = withoutHeard(orders, fact).filter((order) => !isOwn(order));
    return [...rest, { do: 'put', days: [on], what: [{ place }, { meal: meal! }], when: { at } }];
  }
  // "A kaiseki dinner for six on Thursday" is then as well.
  const timed = orders.map((order) =>
    order.do === 'eat' && isOwn(order) ? { ...order, at: order.at ?? at } : order,
  );
  const then: Order = { do: 'put', days: [on], what: [{ meal: meal! }], when: { at } };
  const isSaid = orders.some((order) => isHeardAs(order, fact) || isOwn(order));
  return isSaid ? timed : [...orders, then];
}
