import type { AskedHours } from '../../../../planner/days/entry.types';
import type { Window } from '../../../../planner/guide/openHours';
import type { StoredDay } from '../../../../trips/trips';
import { hours } from '../../../doing/freeHours';
import { pauseOn, pauses } from '../../../doing/keptFree';
import { mealOf } from '../../../hours/mealOf';
import { leftFree, orderKey } from '../../../hours/askedHours';
import type { Plan } from '../../../plan';
import type { Days, Order, What } from '../../order';
import { isKitchen, tablesOf } from '../eating/eatenLike';
import { foundOn, type Found } from '../found';
import { timedOn } from '../isPut';

const MIDNIGHT = 1440;

const withAsked = (plan: Plan, on: Days, change: (asked: AskedHours, at: number) => AskedHours) => {
  const asked = (day: StoredDay, at: number): StoredDay => ({
    ...day,
    content: { ...day.content, asked: change(day.content.asked ?? {}, at) },
  });
  return {
    ...plan,
    days: plan.days.map((day, at) => (!on || on.includes(at) ? asked(day, at) : day)),
  };
};

/** Which of the hours that were asked for before an order sets anew. */
const isEnd = ({ ends, edge }: Extract<Order, { do: 'day' }>) =>
  ends !== undefined || edge === 'end';

type Put = Extract<Order, { do: 'put' }>;

/** What an order names and the plan has, and the days that it is about: its own, where it says none. */
function meantBy({ what, days }: Put, plan: Plan): { named: Found[]; on: Days } {
  const named = what.flatMap((one) => foundOn(plan, one, days));
  return { named, on: days ?? (named.length ? named.map((one) => one.at) : null) };
}

/** What was asked for before and can't be so any more: "the Pantheon at six" for who was to be done by five. */
function withoutAgainst(order: Put, plan: Plan): Plan {
  const { what, when } = order;
  const { named, on } = meantBy(order, plan);
  const keys = named.map(({ entry }) => orderKey(entry));
  const isMeal = what.some((one) => typeof one === 'object' && 'meal' in one);
  const { at, limit } = when ?? {};
  const isThen = (from: number, to: number) =>
    at === undefined || !!limit || (from <= at && at < to);
  return withAsked(plan, on, ({ begins, ends, free, order, ...more }) => ({
    ...more,
    ...(begins !== undefined && isThen(begins, Infinity) && { begins }),
    ...(ends !== undefined && (isMeal || isThen(0, ends)) && { ends }),
    free: free?.filter(([from, to]) => isThen(0, from) || isThen(to, Infinity)),
    order: order?.filter((pair) => !when || !pair.some((key) => keys.includes(key))),
  }));
}

/** The plan without the hours that an order sets anew. */
export function reopened(order: Order, plan: Plan): Plan {
  if (!plan.days.some(({ content }) => content.asked)) return plan;
  if (order.do === 'put') return withoutAgainst(order, plan);
  if (order.do !== 'day') return plan;
  return withAsked(plan, order.days, ({ begins, ends, ...asked }) =>
    isEnd(order) ? { ...asked, begins } : { ...asked, ends },
  );
}

/** The plan with fewer of the hours that were asked for, where an order that names a day or an hour can't be had with them. */
export function* lessAsked(order: Order, plan: Plan): Generator<Plan> {
  if (order.do !== 'put' || !plan.days.some(({ content }) => content.asked)) return;
  const isPart = ([from, to]: Window) => to - from < MIDNIGHT;
  const { on } = meantBy(order, plan);
  // "A market one morning" is on no day that is to begin late.
  if (!on) return;
  yield withAsked(plan, on, ({ free, ...asked }) => ({
    ...asked,
    free: order.when ? [] : free?.filter(isPart),
  }));
  if (order.when) yield withAsked(plan, on, ({ booked, wished }) => ({ booked, wished }));
}

/** When a day is free by an order: around what still stands there, as lunch in a free afternoon, or a coffee. */
function freeHoursBy(order: Extract<Order, { do: 'free' }>, plan: Plan, at: number): Window[] {
  const { part, minutes, after } = order;
  const timed = timedOn(plan, at);
  const ends = after ? foundOn(plan, after, [at]).flatMap(({ entry }) => entry.to ?? []) : [];
  // Who eats at a market has no other lunch.
  const isFed = typeof after === 'object' && 'meal' in after && after.meal === 'lunch';
  if (after && !ends.length && !isFed) return [];
  if (minutes !== undefined && order.from === undefined && order.to === undefined) {
    const begins = after
      ? ([Math.max(0, ...ends), MIDNIGHT] as const)
      : pauses[part ?? 'afternoon'];
    const pause = pauseOn(timed, minutes, begins);
    return pause ? [[pause[0], pause[0] + minutes]] : [];
  }
  const [first, last] = part ? hours[part] : [isFed ? hours.afternoon[0] : 0, MIDNIGHT];
  const from = order.from ?? Math.max(first, ...ends);
  // Who has nothing to do after lunch, or the afternoon off, still has dinner.
  const isTillDinner = !!after || part === 'afternoon';
  const dinner = isTillDinner && timed.find((one) => mealOf(one) === 'dinner' && one.from! > from);
  const to = order.to ?? (dinner ? dinner.from! : last);
  return from < to ? leftFree([from, to], timed) : [];
}

/** The longest of these hours. */
export const freeBy = (...asked: Parameters<typeof freeHoursBy>): Window | null =>
  freeHoursBy(...asked).sort(([from, to], [start, end]) => end - start - (to - from))[0] ?? null;

/** Which come one before the other by an order: "the castle first", "the tower after lunch". */
function pairsBy({ what, when }: Put, plan: Plan, at: number): [string, string][] {
  const keysOf = (all: What[]) =>
    all.flatMap((one) => foundOn(plan, one, [at]).map(({ entry }) => orderKey(entry)));
  const named = keysOf(what);
  const visits = timedOn(plan, at).filter((one) => !mealOf(one));
  const others = when?.beside
    ? keysOf([when.beside.what])
    : visits.map(orderKey).filter((key) => !named.includes(key));
  const isBefore = when?.beside ? when.beside.side === 'before' : when?.edge === 'first';
  return named.flatMap((one) =>
    others.map((other): [string, string] => (isBefore ? [one, other] : [other, one])),
  );
}

/** The plan with what an order names as booked. */
const withBooked = ({ what, days }: Put, plan: Plan): Plan =>
  what
    .flatMap((one) => foundOn(plan, one, days))
    .reduce((now, { entry, at }) => {
      const key = entry.stop?.stop_key;
      return key
        ? withAsked(now, [at], (asked) => ({ ...asked, booked: [...(asked.booked ?? []), key] }))
        : now;
    }, plan);

/** What an order names to be there: a place, or the table for a dish. */
function wishedBy(order: Order, plan: Plan): Found[] {
  if (order.do === 'eat') return isKitchen(order.like) ? tablesOf(order, plan) : [];
  const { what = [], days = null } = order.do === 'put' || order.do === 'keep' ? order : {};
  return what.flatMap((one) =>
    typeof one === 'object' && !('meal' in one) ? foundOn(plan, one, days) : [],
  );
}

const withWished = (order: Order, plan: Plan): Plan =>
  wishedBy(order, plan).reduce((now, { entry: { stop }, at }) => {
    const key = stop?.stop_key;
    const isNoted = !key || now.days[at]!.content.asked?.wished?.includes(key);
    return isNoted
      ? now
      : withAsked(now, [at], (asked) => ({ ...asked, wished: [...(asked.wished ?? []), key] }));
  }, plan);

/** The plan with what an order has said of its days: when they begin and end, and what is to be there. */
export function noted(order: Order, given: Plan): Plan {
  const plan = withWished(order, given);
  if (order.do === 'put' && order.when?.isBooked) return withBooked(order, plan);
  if (order.do === 'day')
    return withAsked(plan, order.days, (asked, at) => {
      const timed = timedOn(plan, at);
      if (!timed.length) return asked;
      if (order.ends !== undefined)
        return { ...asked, ends: order.ends, isLeaving: order.isLeaving };
      const last = Math.max(
        0,
        ...timed.flatMap((one) => (mealOf(one) === 'dinner' ? [] : one.to!)),
      );
      // "An hour earlier": nothing else comes after that.
      const isEarlier = isEnd(order) && (order.by ?? 0) < 0 && last > 0;
      if (isEnd(order)) return isEarlier ? { ...asked, ends: last } : asked;
      const first = Math.min(...timed.map(({ from }) => from!));
      return { ...asked, begins: order.begins ?? first };
    });
  if (order.do === 'put' && (order.when?.beside || order.when?.edge)) {
    const on = order.what.flatMap((one) => foundOn(plan, one, order.days).map(({ at }) => at));
    return withAsked(plan, on, (asked, at) => ({
      ...asked,
      order: [...(asked.order ?? []), ...pairsBy(order, plan, at)],
    }));
  }
  if (order.do !== 'free' || order.activity) return plan;
  return withAsked(plan, order.days, (asked, at) => {
    const hours = freeHoursBy(order, plan, at);
    return hours.length ? { ...asked, free: [...(asked.free ?? []), ...hours] } : asked;
  });
}
