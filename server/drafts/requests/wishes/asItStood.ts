import { foundOn } from '../../orders/apply/found';
import type { Order, What } from '../../orders/order';
import { says } from '../../orders/token';
import { keysOn, type Plan } from '../../plan';
import type { Understood } from '../message';
import { namedIn } from './otherOne';

/** What has come into the plan with the last message, and is one of these. */
export function cameOf(what: What, plan: Plan, before: Plan): What[] {
  const old = JSON.stringify(keysOn(...before.days));
  return namedIn(plan, [what], { do: 'undo', days: null }).filter(
    (one) => typeof one === 'object' && 'place' in one && !old.includes(one.place.key),
  );
}

/** "Something flatter", and then "lunch near there": the place that has come of it. */
export function besideWhatCame(orders: Order[], message: Understood): Order[] {
  const { plan, before, last, isInstead } = message;
  if (isInstead || !before || !last?.isDone || !('orders' in last.read)) return orders;
  const wished = last.read.orders.flatMap((one) => (one.do === 'put' ? one.what : []));
  const meant = (what: What): What => {
    const isWished = wished.some((one) => JSON.stringify(one) === JSON.stringify(what));
    const isKind = typeof what === 'object' && 'kind' in what;
    const [came, ...more] = isKind && isWished ? cameOf(what, plan, before) : [];
    return came && !more.length ? came : what;
  };
  return orders.map((order): Order => {
    if (order.do !== 'put') return order;
    const { near, when } = order;
    const beside = when?.beside && { ...when.beside, what: meant(when.beside.what) };
    return {
      ...order,
      ...(near && { near: near === 'hotel' ? near : meant(near) }),
      ...(beside && { when: { ...when, beside } }),
    };
  });
}

/** "The market", and not "a market" */
const isNewKind = ({ found }: Understood, { kind }: { kind: string }): boolean =>
  found.said.flat().some(({ is, value, isThe }) => /^kinds?$/.test(is) && value === kind && !isThe);

/**
 * "A market in the evening", and then "Friday is better for that": the one that the last message has put there, and no other.
 * Null where that isn't said.
 */
export function sameOne(orders: Order[], message: Understood): Order[] | null {
  const { found, plan, base, isInstead } = message;
  if (!isInstead || says(found.said.flat(), 'other', 'more')) return null;
  const now = orders.map((order): Order => {
    const [what, ...more] = order.do === 'put' ? order.what : [];
    const isKind = typeof what === 'object' && 'kind' in what && !isNewKind(message, what);
    if (order.do !== 'put' || !isKind || more.length) return order;
    // "Ice cream on Tuesday, too", and then "no, only on Monday": it is there.
    if (foundOn(base, what, order.days).length && order.days && !order.when) return order;
    const came = cameOf(what, plan, base);
    const [on, ...others] = came.flatMap((one) => foundOn(plan, one, null)).map(({ at }) => at);
    if (on === undefined || others.length) return order;
    return { ...order, what: came, days: order.days ?? [on] };
  });
  return now.some((order, at) => order !== orders[at]) ? now : null;
}

/** "The museum back in": it has stood there before the last message, and is to stay whatever else is corrected. */
const isBack = (order: Order, base: Plan): boolean =>
  order.do === 'put' &&
  !(order.when ?? order.instead ?? order.near) &&
  order.what.every(
    (one) => typeof one === 'object' && 'place' in one && foundOn(base, one, order.days).length > 0,
  );

/** "No, in the morning" is about the day on which that was to be; what comes back by its name is the first to have room. */
export function asItStood(orders: Order[], { isInstead, base, last }: Understood): Order[] {
  if (!isInstead) return orders;
  const old = last && 'orders' in last.read ? last.read.orders : [];
  const now = orders.map((order): Order => {
    const isSame = (one: Order) =>
      order.do === 'put' &&
      one.do === 'put' &&
      JSON.stringify(one.what) === JSON.stringify(order.what);
    const days = order.days ?? old.find(isSame)?.days ?? null;
    return days?.length === 1 ? { ...order, days } : order;
  });
  const back = now.filter((order) => isBack(order, base));
  return [...back, ...now.filter((order) => !back.includes(order))];
}
