import type { Order, What } from '../order';
import { stopsOn, type SeenPlan } from '../seenPlan';

export const ofTrip = ['refuse', 'trip', 'undo'];

/** "Skip the castle, and dinner at eight that day": the day on which it stands. */
export function dayNamed(plan: SeenPlan, orders: Order[]): number[] | null {
  const last = orders.at(-1);
  if (!last || last.days) return null;
  const old = last.do === 'put' || last.do === 'eat' ? (last.instead ?? []) : [];
  const named = 'what' in last ? (last.what ?? []) : [];
  return [...old, ...named].map((what) => dayOf(plan, what)).find(Boolean) ?? null;
}

function dayOf(plan: SeenPlan, what: What | undefined): number[] | null {
  if (typeof what !== 'object' || !('place' in what)) return null;
  const found = stopsOn(plan, null).find(({ stop }) => stop.key === what.place.key);
  return found ? [found.day] : null;
}

const edgeOf = (order: Extract<Order, { do: 'day' }>) =>
  order.edge ?? (order.begins === undefined ? 'end' : 'begin');

const isSameDays = (one: Order, other: Order) => one.days?.join() === other.days?.join();

/** "Keep the evening free, we want nothing to do": the first says all of the second, and more. */
const isPartOf = (one: Order, other: Order): boolean =>
  one.do === other.do &&
  Object.entries(one).every(
    ([key, value]) => JSON.stringify(value) === JSON.stringify(other[key as keyof Order]),
  );

/** "The castle on Monday, no, it's closed, on Tuesday": it goes to one day only. */
const isMovedAgain = (one: Order, other: Order): boolean =>
  one.do === 'put' &&
  other.do === 'put' &&
  one.what.length === 1 &&
  JSON.stringify(one.what).startsWith('[{"place"') &&
  JSON.stringify(one.what) === JSON.stringify(other.what) &&
  !one.instead;

/** "They've cancelled our lunch, find another place": its table only makes room for the next. */
const isReplaced = (one: Order, other: Order): boolean =>
  one.do === 'drop' &&
  other.do === 'eat' &&
  // "Not Ramiro, another one"
  (JSON.stringify(one.what) === JSON.stringify(other.instead) ||
    (!!other.meal &&
      JSON.stringify(one.what) === JSON.stringify([{ meal: other.meal }]) &&
      isSameDays(one, other)));

const withoutCount = (what: unknown) =>
  JSON.stringify(what, (key, value) => (key === 'count' ? undefined : value));
/** "One church is enough, drop the rest": the rest are the churches that are over. */
const isRestOf = (one: Order, other: Order): boolean =>
  one.do === 'drop' &&
  other.do === 'drop' &&
  !!one.but &&
  withoutCount(one) === JSON.stringify(one) &&
  withoutCount(other) === JSON.stringify(one) &&
  JSON.stringify(other) !== JSON.stringify(one);

/** "We want to see the castle, on Tuesday please": the second says all of the first, and more. */
function saysLess(one: Order, other: Order): boolean {
  if (isRestOf(one, other)) return true;
  if (one.do !== 'keep' && isPartOf(one, other)) return true;
  // "Thursday looks empty, add a museum"
  if (one.do === 'ease' && one.like === 'full' && other.do === 'put')
    return isSameDays(one, other) && !other.instead;
  // "Lighter, please: less walking"
  if (one.do === 'ease' && other.do === 'ease')
    return one.like === 'calm' && other.like === 'walk' && (!one.days || isSameDays(one, other));
  // "Start at half past nine, not too early"
  if (one.do === 'day' && other.do === 'day' && one.edge && !other.edge)
    return one.edge === edgeOf(other) && (!one.days || isSameDays(one, other));
  if (one.do !== 'put' || other.do !== 'put' || one.instead) return false;
  // "A bit earlier, say at seven"
  const isVague = !one.when || (one.when.by !== undefined && other.when?.at !== undefined);
  if (!isVague) return false;
  const isSame = JSON.stringify(one.what) === JSON.stringify(other.what);
  return isSame && (!one.days || isSameDays(one, other));
}

/** "We're vegetarians, so change the restaurant on Tuesday" */
function withDishes(orders: Order[]): Order[] {
  const any = ['other', 'good'];
  const dish = orders.find((one) => one.do === 'eat' && ![...any, 'cheap'].includes(one.like));
  const table = orders.find((one) => one.do === 'eat' && any.includes(one.like));
  if (dish?.do !== 'eat' || table?.do !== 'eat') return orders;
  // "Ramen on Monday night, so another restaurant"
  const isSameTable = dish.meal === table.meal && isSameDays(dish, table);
  if (dish.meal) return isSameTable ? orders.filter((one) => one !== table) : orders;
  return orders.flatMap((one) =>
    one === dish ? [] : one === table ? { ...table, like: dish.like } : one,
  );
}

/** "The castle on Thursday, and nothing else that day" leaves nobody a day without the castle. */
const withOnlyThat = (orders: Order[]): Order[] =>
  orders.map((order): Order => {
    const { do: deed, days, ...more } = order;
    if (deed !== 'free' || !days || Object.values(more).some((one) => one !== undefined))
      return order;
    const but = orders.flatMap((one) =>
      one.do === 'put' && isSameDays(one, order)
        ? one.what.filter((what) => typeof what === 'object' && !('meal' in what))
        : [],
    );
    return but.length ? { do: 'drop', days, what: ['all'], but } : order;
  });

/** "Take the castle off Saturday and put it on Friday" only moves it. */
const isPutAnew = (one: Order, other: Order): boolean =>
  one.do === 'drop' &&
  other.do === 'put' &&
  !other.instead &&
  JSON.stringify(one.what).startsWith('[{"place"') &&
  JSON.stringify(one.what) === JSON.stringify(other.what);

/** "One has to climb the tower, drop it" */
const isGivenUp = (one: Order, other: Order): boolean =>
  one.do === 'put' &&
  other.do === 'drop' &&
  !one.when &&
  !one.instead &&
  JSON.stringify(one.what) === JSON.stringify(other.what);

/** "Too many museums, drop two": the second says how many. */
const isFewer = (one: Order, other: Order): boolean =>
  one.do === 'drop' && other.do === 'drop' && kindOf(one) !== null && kindOf(one) === kindOf(other);
const kindOf = ({ what: [what, more], days }: Extract<Order, { do: 'drop' }>) =>
  typeof what === 'object' && 'kind' in what && what.count && !more ? `${what.kind} ${days}` : null;

/** "We go home earlier, so drop day 8" */
const isWayHome = (one: Order, other: Order): boolean =>
  one.do === 'day' && !one.days && !!one.edge && other.do === 'refuse' && other.why === 'length';

/** Who complains first and then says what to do has said one thing, and of two hours the last counts. */
export function once(orders: Order[]): Order[] {
  const keyOf = (order: Order) =>
    JSON.stringify(order.do === 'day' ? [order.days, edgeOf(order)] : order);
  const all = withOnlyThat(withDishes(orders));
  const isOut = (one: Order, other: Order, isLater: boolean) => {
    const isSame = JSON.stringify(one) === JSON.stringify(other);
    if (!isSame && saysLess(one, other)) return true;
    if (keyOf(other) === keyOf(one)) return isLater && (isSame || !saysLess(other, one));
    if (isReplaced(one, other) || isWayHome(one, other)) return true;
    if (isLater && (isPutAnew(one, other) || isGivenUp(one, other))) return true;
    return isLater && (isFewer(one, other) || (isMovedAgain(one, other) && !saysLess(other, one)));
  };
  return all.filter((one, at) => !all.some((other, index) => isOut(one, other, index > at)));
}
