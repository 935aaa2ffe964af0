import { serves } from '../../../planner/guide/dishes';
import { isForMeals, isForTreats, isTreat } from '../../../planner/guide/treats';
import { tablesOf, type Eat } from '../../orders/apply/eating/eatenLike';
import { foundOn, guidePlace, isHouse } from '../../orders/apply/found';
import type { Meal, Order, Place } from '../../orders/order';
import type { NamedPlace } from '../../orders/placeNames';
import { ownOf, says, type Token } from '../../orders/token';
import { cityOfDay, type Plan } from '../../plan';
import { valueOf } from '../remarks/asked';
import { isQuarterName } from './inQuarter';

const spotOf = ({ value }: Token): Pick<Eat, 'near'> => {
  const { key, name } = value as Place;
  return { near: { place: { key, name } } };
};

/** "Tapas in El Born", "flamenco in Madrid", "an osteria in Verona", where they go for a day: there, and nowhere else. */
export function whereSaid({ days, near }: Eat, tokens: Token[], plan: Plan): Partial<Eat> {
  const quarter = near || says(tokens, 'after', 'before') ? undefined : tokens.find(isQuarterName);
  if (quarter) return spotOf(quarter);
  if (days || near) return {};
  const town = valueOf<string>(tokens, 'town');
  const inTown = plan.days.flatMap((day, at) => (town && cityOfDay(day)?.city === town ? at : []));
  if (inTown.length) return { days: inTown };
  const out = tokens.find(({ is, value }) => is === 'place' && (value as NamedPlace).isOut);
  if (!out) return {};
  const { key, name } = out.value as Place;
  const there = plan.days.flatMap(({ record }, at) =>
    record.trip_region?.startsWith(name) ? at : [],
  );
  const on = there.length
    ? there
    : foundOn(plan, { place: { key, name } }, null).map(({ at }) => at);
  return { days: on.length ? on : null, ...spotOf(out) };
}

/** "A cake at Gerbeaud" is had in no other café. */
export function atCafeNamed(order: Order, tokens: Token[]): Order {
  const [what, ...more] = order.do === 'put' && !order.near && !order.instead ? order.what : [];
  const isOfTreat = typeof what === 'object' && 'kind' in what && isTreat(what.kind);
  if (order.do !== 'put' || !isOfTreat || more.length || order.when?.beside) return order;
  const [place, ...others] = tokens.flatMap(({ is, value }) => {
    const found = is === 'place' ? guidePlace(value as Place) : null;
    const isHad = ({ sort }: Token) =>
      !!sort && found?.type === 'restaurant' && serves(found.place, sort);
    return found?.type === 'restaurant' && (isForTreats(found.place) || tokens.some(isHad))
      ? (value as Place)
      : [];
  });
  return place && !others.length
    ? { ...order, what: [{ place: { key: place.key, name: place.name } }] }
    : order;
}

/** "A beer garden on Saturday evening", or "for lunch": they eat there. */
export function inGarden(order: Order, tokens: Token[]): Order {
  const sort = tokens.find(({ value, sort: one }) => value === 'bar' && one)?.sort;
  // One eats in a beer garden, and in no wine bar.
  if (order.do !== 'put' || order.instead || !sort || !isForMeals(sort)) return order;
  const isEvening = order.when?.part === 'evening';
  const meal = valueOf<Meal>(tokens, 'meal') ?? (isEvening ? 'dinner' : undefined);
  return meal ? { do: 'eat', like: sort, meal, days: order.days } : order;
}

/** "Swap Saturday's restaurant for one with a terrace": another one for that, and no two change places. */
export function forAnother(order: Order, tokens: Token[]): Order {
  const days = valueOf<number[]>(tokens, 'days');
  const isOne = order.do === 'swap' && `${order.what}` === 'tables' && days?.length === 1;
  return isOne && !says(tokens, 'and') ? { do: 'eat', like: 'other', days } : order;
}

/** "Katz's on Tuesday for lunch": there, and for that meal. */
export function atMealNamed(order: Order, tokens: Token[]): Order {
  const [what, ...more] = order.do === 'put' && !order.instead && !order.near ? order.what : [];
  const meals = new Set(ownOf(tokens).flatMap(({ is, value }) => (is === 'meal' ? value : [])));
  if (order.do !== 'put' || !isHouse(what) || more.length || meals.size !== 1) return order;
  const { at, by, beside, limit } = order.when ?? {};
  if (by !== undefined || beside || limit || says(tokens, 'and', 'then', 'swap')) return order;
  return {
    do: 'put',
    what: [what, { meal: [...meals][0] as Meal }],
    days: order.days,
    ...(at !== undefined && { when: { at } }),
  };
}

/** "The restaurant is in Trastevere, could we have one nearer to the Pantheon?": near that, whatever else is named. */
export function nearNamed(order: Order, tokens: Token[]): Order {
  const own = ownOf(tokens).filter(({ is }) => is !== '-');
  const spot = own.find(
    (one, at) => one.is === 'place' && (one.case === 'near' || own[at - 1]?.is === 'near'),
  );
  if (order.do !== 'put' || !order.near || order.near === 'hotel' || !spot) return order;
  return { ...order, ...spotOf(spot) };
}

/** "She's allergic to shellfish, so no seafood restaurants": others instead of those, and not none at all. */
export function withoutDish(order: Order, tokens: Token[], plan: Plan): Order {
  const at = tokens.findIndex(({ is }) => is === 'dish');
  const isOfDish = tokens.some(
    ({ is }, next) => is === 'tables' && tokens[next - 1]?.is === 'dish',
  );
  if (order.do !== 'drop' || `${order.what}` !== 'tables' || at < 0 || !isOfDish) return order;
  const like = tokens.findLast(({ is }) => is === 'dish')!.value as string;
  const { days } = order;
  const served = tablesOf({ do: 'eat', like, days }, plan).flatMap(({ entry: { stop } }) =>
    stop?.stop_key ? [{ place: { key: stop.stop_key, name: stop.name ?? '' } }] : [],
  );
  return { do: 'eat', like: 'other', days, instead: served };
}

/** "Friday's dinner on Saturday, and Saturday's on Friday": only those change places, and not the days. */
export function ofMeals(order: Order, tokens: Token[]): Order {
  const meals = new Set(tokens.flatMap(({ is, value }) => (is === 'meal' ? (value as Meal) : [])));
  const [meal, ...more] = meals;
  const isOther = says(tokens, 'but', 'keep', 'no', 'not', 'day', 'place', 'hour');
  return order.do === 'swap' && !order.what && meal && !more.length && !isOther
    ? { ...order, what: [{ meal }] }
    : order;
}
