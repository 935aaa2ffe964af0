import { restaurantsOf } from '../../../planner/guide/places';
import { tablesOnly } from '../../doing/tablesTold';
import { foundOn } from '../../orders/apply/found';
import { dietOf, serves } from '../../orders/apply/eating/tablesLike';
import type { Meal, Order, Place, Read } from '../../orders/order';
import { says, type Token } from '../../orders/token';
import { cityOfDay, type Plan } from '../../plan';

/** The meal that an order changes, if it names neither its day nor its table. */
function mealOpen(order: Order): { meal?: Meal } | null {
  if (order.days) return null;
  if (order.do === 'eat') return order.instead || dietOf(order.like) ? null : order;
  const [what, ...more] = order.do === 'put' && order.when && !order.instead ? order.what : [];
  return typeof what === 'object' && 'meal' in what && !more.length ? what : null;
}

/**
 * "Ai Marmi is full, what else is there for dinner?" is about the day on which they eat there, and so is "something
 * cheaper" after a question about it.
 */
export function onDayOfTable(
  orders: Order[],
  { said }: Pick<Read, 'said'>,
  plan: Plan,
  last?: Read,
): Order[] {
  const isAsked = !!last && 'orders' in last && !last.orders.length;
  const tablesIn = (tokens: Token[]) =>
    tokens
      .flatMap(({ is, value }) => (is === 'place' ? [value as Place] : []))
      .flatMap((place) => foundOn(plan, { place }, null))
      .filter(({ entry }) => entry.meal);
  const own = tablesIn(said.flat());
  const tables = own.length || !isAsked ? own : tablesIn(last.said.flat());
  if (says(said.flat(), 'each')) return orders;
  return orders.map((order) => {
    const open = mealOpen(order);
    const days = tables.flatMap(({ entry, at }) =>
      open && entry.meal === (open.meal ?? entry.meal) ? at : [],
    );
    return days.length ? { ...order, days } : order;
  });
}

/**
 * Keys of the tables that nobody means who asks for another one: those that its meal had on the plan before, or has
 * had since, and all where there is what they say that they don't like.
 */
export function tablesUnwanted(
  orders: Order[],
  said: Token[][],
  plan: Plan,
  other: Plan | null | undefined,
): string[] {
  const eaten = orders.flatMap((order) => (order.do === 'eat' ? order : []));
  const days = eaten.flatMap((order) => order.days ?? []);
  const disliked = eaten.some(({ like }) => like !== 'other')
    ? []
    : said.flat().flatMap(({ is, value }) => (is === 'dish' ? String(value) : []));
  const kitchens = [...new Set(days.map((at) => cityOfDay(plan.days[at]!)))]
    .flatMap((city) => (city ? restaurantsOf(city) : []))
    .filter((place) => disliked.some((dish) => serves(place, dish)));
  return [...(other ? tablesOnly(other, plan, days) : []), ...kitchens.map(({ id }) => `d:${id}`)];
}
