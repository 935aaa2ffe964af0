import type { Meal, Order } from '../../../orders/order';
import type { Fact } from './fact';

const HALF_A_DAY = 720;

/** "At three" is heard in the morning as well. */
export const isThen = (hour: number | undefined, { said }: Fact): boolean =>
  hour !== undefined && hour % HALF_A_DAY === said % HALF_A_DAY;

export const isOn = ({ days }: Order, { on }: Fact): boolean => !days || days.join() === `${on}`;

export const isOfMeal = (order: Order, meal: Meal): boolean =>
  order.do === 'eat'
    ? order.meal === meal
    : order.do === 'put' &&
      order.what.some((what) => typeof what === 'object' && 'meal' in what && what.meal === meal);

/** A whole day that goes, or is free, has nothing that could begin or end. */
export const isWholeDay = (order: Order): boolean =>
  (order.do === 'drop' && order.what.includes('all') && !order.but?.length) ||
  (order.do === 'free' && Object.keys(order).length === 2);

/** Whether an order is no more than what the hour of a fact was heard as. */
export function isHeardAs(order: Order, fact: Fact): boolean {
  if (!isOn(order, fact)) return false;
  if (order.do === 'day') return isThen(order.begins ?? order.ends, fact);
  if (order.do === 'free') return isThen(order.from ?? order.to, fact);
  return order.do === 'put' && isThen(order.when?.at, fact);
}

/** What was only heard as the hour of a fact is none of their wishes. */
export const withoutHeard = (orders: Order[], fact: Fact): Order[] =>
  orders.filter((order) => !isHeardAs(order, fact));
