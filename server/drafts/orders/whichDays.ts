import type { Order, Part } from './order';
import type { Made } from './orderOf';
import type { Told } from './readParts';
import { says } from './asides';
import { stopsOn, type SeenPlan } from './seenPlan';

/** "We're invited on Monday evening, so no table" */
const isOfPart = (order: Order): order is Order & { part?: Part } =>
  order.do === 'ease' ||
  order.do === 'free' ||
  (order.do === 'drop' && order.what.includes('tables'));
/** What is only taken away, or left alone, is known by its name. */
const isStanding = (order: Order) =>
  (order.do === 'drop' || order.do === 'keep') &&
  !!order.what?.some((what) => typeof what === 'object' && 'place' in what);
/** Every day has a lunch: "and dinner at eight" is about the day before. */
const isMeal = (order: Order) =>
  order.do === 'put' && order.what.some((what) => typeof what === 'object' && 'meal' in what);
export const ofTrip = ['refuse', 'trip', 'undo'];

/** "Skip the castle, and dinner at eight that day": the day on which it stands. */
function dayNamed(plan: SeenPlan, orders: Order[]): number[] | null {
  const last = orders.at(-1);
  const [what] = last && !last.days && 'what' in last ? (last.what ?? []) : [];
  if (typeof what !== 'object' || !('place' in what)) return null;
  const found = stopsOn(plan, null).find(({ stop }) => stop.key === what.place.key);
  return found ? [found.day] : null;
}

/** An order that names no day is about the last one that was named, and "the rest" about all others. */
export function withDays(
  made: Made[],
  plan: SeenPlan,
  told: Told,
  before: number[] | null,
): Order[] {
  const orders = made.map(({ order }) => order);
  const named = orders.flatMap(({ days }) => days ?? []);
  return made.map(({ order, isRest }, at) => {
    if (isRest && !order.days)
      return { ...order, days: [...plan.days.keys()].filter((day) => !named.includes(day)) };
    if (order.days || ofTrip.includes(order.do) || isStanding(order)) return order;
    const there = says(made[at]!.tokens, 'there') ? dayNamed(plan, orders.slice(0, at)) : null;
    const known =
      (there && { days: there }) ??
      orders.slice(0, at).findLast(({ days }) => days) ??
      orders.slice(at).find(({ days }) => days);
    const part = !known && told.part && isOfPart(order) && !order.part ? { part: told.part } : {};
    // "On Monday night, well, seafood"
    const isDinner = !known && told.part === 'evening' && order.do === 'eat' && !order.meal;
    const days = known?.days ?? told.days ?? (isMeal(order) ? before : null);
    return { ...order, ...part, ...(isDinner && { meal: 'dinner' }), days } as Order;
  });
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

/** "We want to see the castle, on Tuesday please": the second says all of the first, and more. */
function saysLess(one: Order, other: Order): boolean {
  if (one.do !== 'keep' && isPartOf(one, other)) return true;
  // "Lighter, please: less walking"
  if (one.do === 'ease' && other.do === 'ease')
    return one.like === 'calm' && other.like === 'walk' && (!one.days || isSameDays(one, other));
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

/** Who complains first and then says what to do has said one thing, and of two hours the last counts. */
export function once(orders: Order[]): Order[] {
  const keyOf = (order: Order) =>
    JSON.stringify(order.do === 'day' ? [order.days, edgeOf(order)] : order);
  const all = withDishes(orders);
  const isOut = (one: Order, other: Order, isLater: boolean) => {
    if (keyOf(other) === keyOf(one)) return isLater;
    if (saysLess(one, other)) return true;
    return isLater && isMovedAgain(one, other) && !saysLess(other, one);
  };
  return all.filter((one, at) => !all.some((other, index) => isOut(one, other, index > at)));
}
