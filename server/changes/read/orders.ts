import type { Order, What } from '../order';
import { daysOf } from './days';
import { isMeal, makers, type Days } from './makers';
import { ownWords, standsAt, type Said } from './said';
import { nowOn, thingsIn } from './things';
import { says } from './tokens/token';
import type { Wish } from './wishes';

/** Every day has a lunch, and a beginning: who names no day goes on with the one that was spoken of. */
const isOfEachDay = (order: Order): boolean =>
  /^(?:day|free|ease)$/.test(order.do) ||
  (order.do === 'eat' && !!order.meal) ||
  ('what' in order && isMeal(order.what as What));

/** "We'll be an hour late for lunch": on a trip under way, it is today's. */
const isOfNow = (order: Order): boolean => order.do === 'put' && order.when?.by !== undefined;

/** The day that an order is about, named or not. */
export function dayOf({ days, ...order }: Order, said: Said): Days {
  if (days) return days;
  const what =
    'instead' in order && order.instead ? order.instead : 'what' in order ? order.what : undefined;
  const found = what && 'place' in what ? standsAt(what, null, said)[0] : undefined;
  return found ? [found.day] : null;
}

/** The orders of all wishes; null where one of them makes no sense. `lately` is the day of the last message. */
export function ordersOf(wishes: Wish[], lately: Days, said: Said): Order[] | null {
  const orders: Order[] = [];
  const named: number[] = [];
  for (const wish of wishes) {
    const last = orders.at(-1);
    const spoken = (last && dayOf(last, said)) ?? lately;
    const days = daysOf(wish, spoken, named, said);
    named.push(...(days ?? []));
    const made = makers[wish.deed.split(' ')[0]]?.(wish, days, said);
    if (!made) return null;
    const isAll = says(ownWords(said), 'each', 'all');
    const wanted = made.map((order) =>
      !order.days && !isAll && isOfEachDay(order)
        ? { ...order, days: spoken ?? (isOfNow(order) ? nowOn(said.plan) : null) }
        : order,
    );
    // Who gives a reason may say the same twice.
    const known = orders.map((order) => JSON.stringify(order));
    orders.push(...wanted.filter((order) => !known.includes(JSON.stringify(order))));
  }
  // "Start at eleven tomorrow", and the trip is in May.
  const isElsewhen = says(ownWords(said), 'date') && !says(ownWords(said), 'days');
  if (isElsewhen && orders.some((order) => !['trip', 'refuse'].includes(order.do) && !order.days))
    said.questions.push({ ask: 'day' });
  // "Two museums are too much, keep the British Museum"
  const kept = wishes
    .filter(({ deed }) => deed === 'keep')
    .flatMap(({ has }) => thingsIn(has.what, { ...said, questions: [] }))
    .map((what) => JSON.stringify(what));
  return orders.filter(
    (order) => order.do !== 'drop' || !kept.includes(JSON.stringify(order.what)),
  );
}
