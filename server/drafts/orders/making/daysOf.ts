import type { Step } from '../net/listen';
import { daySpokenOf } from '../daySpoken';
import { dayNamed } from './once';
import type { Days, Order } from '../order';
import { says, type Token } from '../token';
import { whatsOf, type Told } from './whatsOf';
import type { Wish } from './wishesOf';

/** The orders so far: "that day" is the one that the last of them was about. */
export interface Around {
  orders: Order[];
  before: Days;
}

/** The day on which something stands. */
function dayOf(steps: Step[] = [], told: Told): number[] {
  const [what] = whatsOf(steps, { ...told, unclear: [] }, { on: null });
  const key = typeof what === 'object' && 'place' in what ? what.place.key : '';
  const at = told.plan.days.findIndex(({ stops }) => stops.some((stop) => stop.key === key));
  // What has gone was on some day, too.
  const gone = told.plan.gone?.find(({ stop }) => stop.key === key)?.day;
  return [at < 0 ? (gone ?? at) : at].filter((day) => day >= 0);
}

const daysAt = (step: Step | undefined, { message }: Told): number[] => {
  const value = typeof step === 'number' ? message[step]?.value : undefined;
  return Array.isArray(value) ? (value as number[]) : [];
};

/** "We leave on Thursday", and then "any other day": the one that the last message was about. */
const dayBefore = (message: Token[]): number | undefined => {
  const around = message.slice(
    0,
    Math.max(
      0,
      message.findLastIndex(({ is }) => is === '|'),
    ),
  );
  return (around.findLast(({ is }) => is === 'days')?.value as number[] | undefined)?.[0];
};

/** "The tower on another evening": not on the day on which it is. */
const isOnOther = ({ has }: Wish, told: Told): boolean =>
  !has.on &&
  dayOf(has.what, told).length > 0 &&
  told.message.some(
    ({ is }, at, all) => is === 'part' && /^(?:more|other|anew)$/.test(all[at - 1]?.is ?? ''),
  );

const isPlace = (step: Step, { message }: Told): boolean =>
  typeof step === 'number' && message[step]?.is === 'place';

/** "In Amsterdam, a boat trip": the one town of the trip that is named is where that shall be. */
function townNamed({ deed, has }: Wish, told: Told): Step[] {
  const { message, plan } = told;
  const since = message.findLastIndex(({ is }) => is === '|');
  const [town, ...more] = message.flatMap(({ is, value, case: role }, at) =>
    at > since && is === 'town' && !role && plan.days.some((day) => day.town === value) ? at : [],
  );
  const isThere = /^(?:put|eat|drop|free|(?:begin|end) later|ease .*)$/.test(deed);
  const isElsewhere = ['what', 'instead', 'near', 'before', 'after'].some((part) =>
    has[part]?.some((step) => isPlace(step, told)),
  );
  const isOnTheWay = says(message.slice(since + 1), 'travel', 'leave', 'from');
  return town === undefined || more.length || !isThere || isElsewhere || isOnTheWay ? [] : [town];
}

/** The days that a wish is about, as they were said. */
export function daysOf(wish: Wish, told: Told, { orders, before }: Around): Days {
  const { has } = wish;
  const { message, plan } = told;
  const all = [...plan.days.keys()];
  const on = has.on ?? townNamed(wish, told);
  const days = (isOnOther(wish, told) ? ['other' as Step] : on)
    .flatMap((step, at, steps): number[] => {
      if (step === 'next') return dayOf(has.what, told).map((day) => day + 1);
      if (step === 'previous') return dayOf(has.what, told).map((day) => day - 1);
      // "Some other day": any in the same town
      if (step === 'other') {
        const [own = dayBefore(message)] = dayOf(has.what, told);
        return all.filter((at) => at !== own && plan.days[at]!.town === plan.days[own ?? at]!.town);
      }
      if (step === 'there')
        return (
          orders.at(-1)?.days ??
          dayNamed(plan, orders) ??
          before ??
          // "Ai Marmi isn't for us, so fish that night"
          daySpokenOf(plan, message) ??
          []
        );
      if (step === 'rest') {
        const named = orders.flatMap((order) => order.days ?? []);
        return all.filter((at) => !named.includes(at));
      }
      const { is, value } = (typeof step === 'number' && message[step]) || { is: '' };
      if (is === 'town') return all.filter((at) => plan.days[at]!.town === value);
      // "On the first day, I mean the last"
      if (is === 'edge') return [value === 'first' ? 0 : all.length - 1];
      const named = daysAt(step, told);
      if (!named.length) return [];
      // "Wednesday to Friday"
      if (steps[at + 1] === 'through') {
        const last = daysAt(steps[at + 2], told).at(-1) ?? named[0]!;
        return all.filter((day) => day >= named[0]! && day <= last);
      }
      if (steps[at - 1] === 'not') return all.filter((day) => !named.includes(day));
      return steps[at - 1] === 'since' ? all.filter((day) => day >= named[0]!) : named;
    })
    .filter((day) => day in plan.days);
  const own = [...new Set(days)].sort((one, other) => one - other);
  // "Some shopping in Tokyo", where they are all the time, is on any day.
  const [where, ...others] = on;
  const isTown = !others.length && message[where as number]?.is === 'town';
  return !own.length || (isTown && own.length === all.length) ? null : own;
}
