import { daysOf } from './daysOf';
import { makeOrder } from './makeOrder';
import { dayNamed } from './once';
import type { Days, Order, Place, What } from './order';
import { stopsOn } from './seenPlan';
import { says } from './token';
import type { Told } from './whatsOf';
import { mealIn } from './wishMarks';
import type { Wish } from './wishesOf';

/** Nothing stands before itself, or takes its own place. */
const isSound = ({ has: { what = [], from, to, ...more } }: Wish): boolean =>
  (!from || !to || from[0] !== to[0]) &&
  ['instead', 'before', 'after', 'near', 'but'].every(
    (place) => !more[place]?.some((step) => typeof step === 'number' && what.includes(step)),
  );

/** Every day has a lunch, and a beginning: who names no day goes on with the one that was spoken of. */
const isOfEachDay = (order: Order): boolean =>
  order.do === 'day' ||
  order.do === 'free' ||
  (order.do === 'eat' && !!order.meal) ||
  (order.do === 'put' && !!mealIn(order.what));

/** "Take out the churches, except St Peter's" */
function withoutKept(orders: Order[], { plan }: Told): Order[] {
  const kept = orders.flatMap((order) => (order.do === 'keep' ? (order.what ?? []) : []));
  const keys = kept.flatMap((what) =>
    typeof what === 'object' && 'place' in what ? [what.place.key] : [],
  );
  return orders.map((order) => {
    if (order.do !== 'drop' || !keys.length) return order;
    const what = order.what.flatMap((one): What[] => {
      if (typeof one !== 'object' || !('kind' in one) || one.count || one.nth) return [one];
      const stops = stopsOn(plan, order.days).filter(({ stop }) => stop.kinds.includes(one.kind));
      const isKept = stops.some(({ stop }) => keys.includes(stop.key));
      const others = stops.filter(({ stop }) => !keys.includes(stop.key));
      return isKept && others.length
        ? others.map(({ stop: { key, name } }) => ({ place: { key, name } }))
        : [one];
    });
    return { ...order, what };
  });
}

/** "The Vatican day", "the day we go to the Uffizi": the one on which that stands, if nothing else is wanted of it. */
function dayCalled(wishes: Wish[], { message, plan }: Told): Days {
  // What the last message was about comes before this one.
  const since = message.findLastIndex(({ is }) => is === '|') + 1;
  const own = message.slice(since);
  if (!says(own, 'day') || says(own, 'each')) return null;
  const meant = wishes.flatMap(({ has }) => Object.values(has).flat());
  const found = own.flatMap(({ is, value, isThe }, at) => {
    const isCalled = ({ stop }: ReturnType<typeof stopsOn>[number]) =>
      is === 'place'
        ? stop.key === (value as Place).key
        : is === 'kind' && !!isThe && stop.kinds.includes(value as string);
    return meant.includes(since + at) ? [] : stopsOn(plan, null).filter(isCalled);
  });
  const days = [...new Set(found.map(({ day }) => day))];
  return days.length === 1 ? days : null;
}

/** Nobody means the whole trip by "some time to relax". */
const isAllOfIt = (order: Order): boolean =>
  !order.days &&
  ((order.do === 'free' && Object.keys(order).length === 2) ||
    (order.do === 'drop' && order.what.includes('all') && !order.but));

/**
 * The orders of all wishes; null where one of them can't be made. `before` is the day that the last message was
 * about, where this one goes on from it.
 */
export function ordersOf(wishes: Wish[], told: Told, before: Days): Order[] | null {
  const orders: Order[] = [];
  const called = dayCalled(wishes, told);
  for (const wish of wishes) {
    const order = isSound(wish)
      ? makeOrder(wish, daysOf(wish, told, { orders, before }), told)
      : null;
    if (!order) return null;
    const isOfDay = order.do === 'day' || order.do === 'free' || order.do === 'ease';
    const isOpen = !order.days || wish.has.on?.every((step) => step === 'there');
    if (called && isOfDay && isOpen) {
      orders.push({ ...order, days: called });
      continue;
    }
    // "The castle at three, and finish every day at six"
    const spoken = says(told.message, 'each')
      ? null
      : (orders.at(-1)?.days ?? dayNamed(told.plan, orders) ?? before);
    orders.push(!order.days && spoken && isOfEachDay(order) ? { ...order, days: spoken } : order);
  }
  // "Monday is perfect, but dinner at eight"
  const isOtherDay = orders.some((order) => !order.days && isOfEachDay(order));
  if (
    (told.plan.openDay === undefined && orders.some(isAllOfIt)) ||
    (isOtherDay && says(told.message, 'praise') && says(told.message, 'days'))
  )
    told.unclear.push({ about: 'day' });
  return withoutKept(orders, told);
}
