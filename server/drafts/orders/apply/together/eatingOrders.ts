import { suitsDiets } from '../../../../planner/guide/diets';
import { eatingOnly } from '../../../doing/tablesFor';
import type { Plan, Work } from '../../../plan';
import type { Order } from '../../order';
import { foundOn, isHouse } from '../found';
import type { Eat } from '../eating/eatenLike';
import { dietOf } from '../eating/tablesLike';

/** Whatever table is looked for: it is for people who eat like that. */
export const eatingAs = (orders: Order[], work: Work): Work =>
  eatingOnly(
    work,
    orders.flatMap((one) => (one.do === 'eat' && dietOf(one.like)) || []),
  );

/** "No cutlet at lunch, another place" changes the meals that there are, and adds no dinner. */
export const withoutUnplanned = (orders: Order[], plan: Plan): Order[] => {
  const isPlanned = (order: Order) =>
    order.do !== 'eat' || !order.meal || !!foundOn(plan, { meal: order.meal }, order.days).length;
  const others = orders.filter((order) => order.do === 'eat' && order.like === 'other');
  return others.some(isPlanned)
    ? orders.filter((order) => !others.includes(order) || isPlanned(order))
    : orders;
};

type Put = Extract<Order, { do: 'put' }>;

const isAtHour = ({ when = {} }: Put) =>
  when.at !== undefined && Object.keys(when).length === 1 && when.at > 0;

/** "Something with fado on Sunday evening, and food": they eat where somebody sings. */
const withoutItsMeal = (orders: Order[]): Order[] =>
  orders.filter((order) => {
    const isOpen = order.do === 'put' && !order.near && !Object.keys(order.when ?? {}).length;
    const [what] = isOpen ? order.what : [];
    const isMeal = typeof what === 'object' && 'meal' in what;
    const table = orders.find(
      (one): one is Put =>
        one.do === 'put' && one.what.some(isHouse) && `${one.days}` === `${order.days}`,
    );
    return !isMeal || !table;
  });

/** "Pizza for lunch on Friday, and somewhere near the Accademia", or "at one", is about one table. */
export function atOneTable(all: Order[]): Order[] {
  const orders = withoutItsMeal(all);
  const near = orders.find(
    (one): one is Put => one.do === 'put' && (!!one.near || isAtHour(one)) && !one.instead,
  );
  const [what, ...more] = near?.what ?? [];
  if (!near || more.length || typeof what !== 'object' || !('meal' in what)) return orders;
  const { meal } = what;
  const eat = orders.find(
    (one): one is Eat =>
      one.do === 'eat' &&
      !one.instead &&
      (one.meal ?? meal) === meal &&
      `${one.days ?? near.days}` === `${near.days ?? one.days}`,
  );
  if (!eat) return orders;
  const at = eat.at ?? near.when?.at;
  const days = eat.days ?? near.days;
  const own = {
    ...eat,
    days,
    meal,
    ...(near.near && { near: near.near }),
    ...(at !== undefined && { at }),
  };
  return orders.flatMap((one) => (one === near ? [] : one === eat ? own : one));
}

/** "We eat no pork, so another place than the tonkatsu": what they don't eat is no wish for it. */
export const withoutForbidden = (orders: Order[]): Order[] =>
  orders.filter(
    (order) =>
      order.do !== 'eat' ||
      !!dietOf(order.like) ||
      !orders.some((one) => {
        const diet = one.do === 'eat' && dietOf(one.like);
        return !!diet && !suitsDiets(order.like, [diet]);
      }),
  );
