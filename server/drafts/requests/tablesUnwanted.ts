import { tablesOnly } from '../doing/tablesTold';
import { foundOn } from '../orders/apply/found';
import { serves } from '../orders/apply/tablesLike';
import type { Order, Place } from '../orders/order';
import type { Token } from '../orders/token';
import { cityOfDay, type Plan } from '../plan';

/** "Ai Marmi is full, what else is there for dinner?" is about the day on which they eat there. */
export const onDayOfTable = (orders: Order[], said: Token[][], plan: Plan): Order[] =>
  orders.map((order) => {
    if (order.do !== 'eat' || order.like !== 'other' || order.days || order.instead) return order;
    const named = said.flat().flatMap(({ is, value }) => (is === 'place' ? [value as Place] : []));
    const days = named
      .flatMap((place) => foundOn(plan, { place }, null))
      .flatMap(({ entry, at }) =>
        entry.meal && entry.meal === (order.meal ?? entry.meal) ? at : [],
      );
    return days.length ? { ...order, days } : order;
  });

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
    .flatMap((city) => city?.restaurants ?? [])
    .filter((place) => disliked.some((dish) => serves(place, dish)));
  return [...(other ? tablesOnly(other, plan, days) : []), ...kitchens.map(({ id }) => `d:${id}`)];
}
