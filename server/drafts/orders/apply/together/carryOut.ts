import { isSameDay } from '../../../draftDays';
import type { Plan, Work } from '../../../plan';
import type { Order } from '../../order';
import { inEitherTurn } from './inEitherTurn';
import { oneByOne } from './oneByOne';

/** An order that can't be carried out, and why. */
export interface Undone {
  order: Order;
  refused: string;
}

/** The plan after the orders, and those of them that nothing came of; or why all of them came to nothing. */
export type Carried =
  | { plan: Plan; told: string[]; undone?: Undone[] }
  /** Where all is so already, the plan knows that it shall stay so. */
  | { refused: string; order?: Order; plan?: Plan; undone?: Undone[] };

/** "Free Friday, we're off to Siena": nobody wants a day without plans for nothing. */
const isAllOfDay = (order: Order) => order.do === 'drop' && order.what.includes('all');

/** "The tower at sunset, and dinner after it": without the one, nothing is to be done for the other. */
const isBeside = (order: Order, undone: Order) =>
  order.do === 'put' &&
  undone.do === 'put' &&
  undone.what.some((what) => JSON.stringify(what) === JSON.stringify(order.when?.beside?.what));

/** "A day longer in Rome, and less of Florence for it": the other half is for what the app never does. */
const isForNothing = (order: Order, undone: Order) =>
  undone.do === 'refuse' &&
  ['length', 'towns'].includes(undone.why) &&
  ['ease', 'drop', 'free'].includes(order.do);

/** All orders that can be carried out: one that can't be keeps none of the others from it. */
export function carryOut(orders: Order[], work: Work): Carried {
  const carried = inEitherTurn(orders, work, (own) => oneByOne(own, work));
  const undone = 'refused' in carried && carried.order;
  if (!undone || !orders.includes(undone)) return carried;
  const others = orders.filter((order) => order !== undone && !isBeside(order, undone));
  if (others.some((order) => isAllOfDay(order) || isForNothing(order, undone))) return carried;
  const rest = others.length ? carryOut(others, work) : carried;
  const isChanged = ({ days }: Plan) =>
    days.some((day, at) => !isSameDay(work.plan.days[at]!, day));
  if ('told' in rest) {
    const why = { order: undone, refused: carried.refused };
    return isChanged(rest.plan) ? { ...rest, undone: [why, ...(rest.undone ?? [])] } : carried;
  }
  const { order, refused } = rest;
  return order && order !== undone
    ? { ...carried, undone: [{ order, refused }, ...(rest.undone ?? [])] }
    : carried;
}
