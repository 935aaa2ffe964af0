import { withTimeFor } from './activities';
import { daysOf } from './daysOf';
import { named } from './meant';
import type { Step } from '../net/listen';
import { ofTrip, once } from './once';
import type { Ask, Days, Order, What } from '../order';
import { ordersOf } from './ordersOf';
import type { SeenPlan } from '../seenPlan';
import { ends, isOpenDay, type Token } from '../token';
import { whatsOf, type Told } from './whatsOf';
import { wishesOf, type Wish } from './wishesOf';

/** The day that the traveller has before their eyes is meant where none is named. */
const onOpenDay = (order: Order, { openDay }: SeenPlan): Order =>
  openDay === undefined || order.days || ofTrip.includes(order.do)
    ? order
    : { ...order, days: [openDay] };

/** What stands beside a day where nothing else is said. */
const alike = '- and also it for on no only correct'.split(' ');

/** "Start at 11 tomorrow", when the trip is in May; "at four, we have to work on Monday" only tells of another day. */
function isElsewhen(message: Token[], steps: Step[]): boolean {
  const since = message.findLastIndex(({ is }) => is === '|');
  // "Start at ten on Tuesday", and then "and the same on the 20th"
  const own = message.slice(since + 1).filter(({ is }) => !alike.includes(is));
  if (since >= 0 && own.length && own.every(({ is }) => is === 'beyond' || is === 'date'))
    return true;
  const edges = [...message.keys()].filter((at) => ends.includes(message[at]!.is));
  const partOf = (at: number) => edges.filter((edge) => edge < at).length;
  const parts = steps.flatMap((step) => (typeof step === 'number' ? partOf(step) : []));
  // "The hill on Sunday", when they are home again, and then "Friday, then"
  const isLast = (at: number) => at < since && own.some(({ is }) => is === 'days');
  return message.some(
    ({ is }, at) =>
      (is === 'beyond' || is === 'date') &&
      !isLast(at) &&
      // "Monday calmer, please": nothing else is said, and there is no Monday.
      (parts.length ? parts.includes(partOf(at)) : at > since && partOf(at) === partOf(since)),
  );
}

/** "Drop the castle and add the Zorblat": what is wanted beside a name that nobody knows. */
function besideUnknown(wishes: Wish[], told: Omit<Told, 'unclear'>, before: Days): Order[] {
  const isKnown = (wish: Wish) => {
    const unclear: Ask[] = [];
    return !!ordersOf([wish], { ...told, unclear }, before) && !unclear.length;
  };
  const [unknown] = wishes.filter((wish) => !isKnown(wish));
  const around = { orders: [], before };
  const on = unknown ? daysOf(unknown, { ...told, unclear: [] }, around) : null;
  const rest = ordersOf(wishes.filter(isKnown), { ...told, unclear: [] }, on ?? before) ?? [];
  const isNothing = rest.every((order) => order.do === 'keep');
  return isNothing || rest.some((order) => order.do === 'undo') ? [] : rest;
}

export type Meant = { orders: Order[] } | { ask: Ask; rest?: Order[]; old?: What[]; isMore?: true };

/** The orders that the steps of an answer make of a message, or what has to be asked; null where they make no sense. */
export function ordersIn(
  steps: Step[],
  message: Token[],
  plan: SeenPlan,
  before: Days,
): Meant | null {
  const said = wishesOf(steps[0] === 'anew' ? steps.slice(1) : steps);
  const wishes = withTimeFor(said, { message, plan });
  if (wishes.some(({ deed }) => deed === 'ask')) return { ask: { about: 'what' } };
  const unclear: Ask[] = [];
  const known = message.map((token, at) => (steps.includes(at) ? named(message, at, plan) : token));
  const isAnew = steps[0] === 'anew';
  const orders = ordersOf(wishes, { message: known, plan, unclear, isAnew }, before);
  const onDays = (all: Order[]) => once(all.map((order) => onOpenDay(order, plan)));
  const isLost = steps.some((step) => typeof step === 'number' && isOpenDay(message[step]!));
  const [ask = isLost ? ({ about: 'day' } as const) : undefined] = unclear;
  if (ask?.about === 'word' && !isElsewhen(message, steps)) {
    const rest = besideUnknown(wishes, { message: known, plan }, before);
    const own = { message: known, plan, unclear: [] };
    const old = wishes.flatMap(({ has }) => whatsOf(has.instead, own, { on: null }));
    return { ask, ...(rest.length ? { rest: onDays(rest) } : old.length && { old }) };
  }
  if (ask) return { ask, ...(ask.about === 'which' && wishes.length > 1 && { isMore: true }) };
  if (!orders) return null;
  const isOfDay = orders.some((order) => order.do !== 'trip' && order.do !== 'refuse');
  if (isOfDay && isElsewhen(message, steps)) return { ask: { about: 'what' } };
  return { orders: onDays(orders) };
}
