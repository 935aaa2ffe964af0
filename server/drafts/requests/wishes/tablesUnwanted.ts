import { cooksFor } from '../../../planner/guide/diets';
import { serves } from '../../../planner/guide/dishes';
import { restaurantsOf } from '../../../planner/guide/places';
import type { Diet } from '../../../planner/words/lexicon';
import { tablesOnly } from '../../doing/tablesTold';
import { foundOn } from '../../orders/apply/found';
import { isKitchen } from '../../orders/apply/eating/eatenLike';
import { sortsUnwanted } from '../../orders/making/eatOrder';
import type { Meal, Order, Place, Read, What } from '../../orders/order';
import { says, type Token } from '../../orders/token';
import { cityOfDay, type Plan } from '../../plan';

/** The meal that an order changes, if it names neither its day nor its table. */
function mealOpen(order: Order): { meal?: Meal } | null {
  if (order.days) return null;
  if (order.do === 'eat') return order.instead ? null : order;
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
    if (!days.length) return order;
    // "Chez Janou doesn't appeal, could we have a brasserie?"
    const places = own.flatMap(({ entry: { stop } }): What[] =>
      stop ? [{ place: { key: stop.stop_key ?? '', name: stop.name ?? '' } }] : [],
    );
    const isOther =
      order.do === 'eat' &&
      isKitchen(order.like) &&
      places.length > 0 &&
      says(said.flat(), 'instead', 'other', 'swap');
    return { ...order, days, ...(isOther && { instead: places }) };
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
  diets: Diet[] = [],
): string[] {
  const eaten = orders.flatMap((order) => (order.do === 'eat' ? order : []));
  // "Somewhere closer to the castle" is no way back to the table that has just made room.
  const near = orders.flatMap((one) => (one.do === 'put' && one.near && one.days) || []);
  const days = [
    ...near,
    ...eaten.flatMap(({ days: on, instead }) => on ?? (instead ? [...plan.days.keys()] : [])),
  ];
  const disliked = eaten.some(({ like }) => !['other', 'quiet', 'children'].includes(like))
    ? []
    : said
        .flat()
        .flatMap(({ is, value }) => (is === 'dish' ? String(value) : []))
        .concat(sortsUnwanted(said.flat()))
        // Who has had enough fish doesn't want it raw.
        .flatMap((dish) => (dish === 'seafood' ? [dish, 'sushi'] : dish));
  const kitchens = [...new Set(days.map((at) => cityOfDay(plan.days[at]!)))]
    .flatMap((city) => (city ? restaurantsOf(city) : []))
    // "We're coeliac, so no pizza" means none with gluten.
    .filter((place) => disliked.some((dish) => serves(place, dish)) && !cooksFor(place, diets));
  return [...(other ? tablesOnly(other, plan, days) : []), ...kitchens.map(({ id }) => `d:${id}`)];
}
