import { clockOf } from '../../../planner/guide/openHours';
import { entriesOf, isSame, type DayEntry } from '../../../trips/hours/dayEntries';
import { dinnerAfter } from '../../doing/askedDays';
import { isDone } from '../../doing/isDone';
import { isSameDay } from '../../draftDays';
import { withMorningFilled } from '../../hours/beforeLunch';
import { notSoLate } from '../../hours/notSoLate';
import { withoutNewHoles } from '../../hours/withoutHole';
import { visitsOf, type Outcome, type Plan, type Work } from '../../plan';
import type { Order } from '../order';
import { freeBy, lessAsked, noted, reopened } from './askedHours';
import { check } from './check';
import { eatingAs, servedAt, whyServed, withoutForbidden, withoutUnplanned } from './eat';
import { sparedBy, withRest, withSpared } from './elsewhere';
import { applyAfter, dayEmptied, dropsFirst, inItsPlace, isThere } from './emptied';
import { exchanged } from './exchanged';
import { foundOn, type Found } from './found';
import { restingAfter, restingUntil } from './free';
import { givenOver } from './givenOver';
import { isPut } from './isPut';
import { withRoom } from './makeRoom';
import { onMostDays } from './mostDays';
import { aboutNew } from './stay';
import { onItsDay } from './onItsDay';
import { onOneDay } from './onOneDay';
import { withKept } from './withKept';

/** What has left a plan, so that nobody is offered it again. */
const goneFrom = (before: Plan, after: Plan): string[] => {
  const kept = after.days.flatMap(visitsOf).map(({ stop_key }) => stop_key);
  return before.days
    .flatMap(visitsOf)
    .flatMap(({ stop_key: key }) => (key && !kept.includes(key) ? key : []));
};

/** The days of which a message says that they stay as they are. */
const keptBy = (orders: Order[]) =>
  orders.flatMap((order) =>
    order.do === 'keep' && !order.what && !order.part ? (order.days ?? []) : [],
  );

/** What an order comes to, if that is what it says and nothing else. */
function checked(order: Order, emptied: number | null, work: Work): Outcome {
  const outcome = applyAfter(order, emptied, work);
  if ('refused' in outcome || outcome.plan === work.plan) return outcome;
  const refused = check(order, work.plan, outcome.plan, work);
  return refused === null ? outcome : { refused };
}

/** The same with the hours that were asked for before, unless it can't be had with them. */
function inAskedHours(order: Order, work: Work, carry: (work: Work) => Outcome): Outcome {
  const outcome = carry({ ...work, plan: reopened(order, work.plan) });
  if ('plan' in outcome) return { ...outcome, plan: noted(order, outcome.plan) };
  if (isDone(outcome.refused, work.words)) return outcome;
  for (const plan of lessAsked(order, work.plan)) {
    const other = carry({ ...work, plan });
    if ('plan' in other) return other;
  }
  return outcome;
}

/** An order that can't be carried out, and why. */
export interface Undone {
  order: Order;
  refused: string;
}

/** The plan after the orders, and those of them that nothing came of; or why all of them came to nothing. */
type Carried =
  | { plan: Plan; told: string[]; undone?: Undone[] }
  /** Where all is so already, the plan knows that it shall stay so. */
  | { refused: string; order?: Order; plan?: Plan; undone?: Undone[] };

/** "Done by six", and dinner is later. */
const dinnersAfter = (order: Order, work: Pick<Work, 'plan' | 'words'>): string[] =>
  order.do === 'day' && order.ends !== undefined
    ? (order.days ?? []).flatMap((at) => dinnerAfter(work, at, order.ends!))
    : [];

/** "Dinner on Monday", which there is: that may have been a question, or the half of a wish. */
function whySame(
  order: Order,
  refused: string,
  { plan, words }: Pick<Work, 'plan' | 'words'>,
): string {
  if (order.do === 'eat') return whyServed(order, { words, plan }) ?? refused;
  // "Start at seven every day": nobody lands earlier for that, but another day can begin then.
  const { begins, isNotBefore } = order as { begins?: number; isNotBefore?: boolean };
  const isLater = ({ from }: DayEntry) => from === null || from > begins!;
  if (
    begins !== undefined &&
    !isNotBefore &&
    !order.days &&
    plan.days.flatMap(entriesOf).every(isLater)
  )
    return words.say('which_day', {});
  const dinners = dinnersAfter(order, { plan, words });
  if (dinners.length) return [refused, ...dinners].join('\n');
  const [on, ...others] = order.days ?? [];
  if (order.do === 'free' && order.minutes && on !== undefined && !others.length) {
    const [from, to] = freeBy(order, plan, on)?.map(clockOf) ?? [];
    return from && to ? words.say('free_already', { day: on + 1, from, to }) : refused;
  }
  const [what] = order.do === 'put' && !order.when && !order.near ? order.what : [];
  if (typeof what !== 'object' || !('meal' in what)) return refused;
  const [own, ...more] = foundOn(plan, what, order.days);
  if (!own || more.length) return words.say('ask_when', {});
  const place = own.entry.stop?.name ?? words.say(`meal_${what.meal}`, {});
  return words.say('stands_on', { place, day: own.at + 1 });
}

/** The plan after all orders, without the long holes that they have left in its days. */
function withoutHoles(orders: Order[], after: Plan, work: Work): Plan {
  // Whose hours are free wants them so.
  const isFree = (order: Order) =>
    order.do === 'free' || order.do === 'trip' || (order.do === 'drop' && order.isFree);
  if (orders.some(isFree)) return after;
  const timed = orders.flatMap((order) =>
    order.do === 'put' && order.when && !order.when.edge
      ? order.what.flatMap((what) => foundOn(after, what, order.days))
      : [],
  );
  const isTimed = (entry: DayEntry) => timed.some((one) => isSame(one.entry, entry));
  const left = after.days.flatMap(entriesOf);
  const isLeft = (entry: DayEntry) =>
    left.some(({ stop }) => !!stop?.stop_key && stop.stop_key === entry.stop?.stop_key);
  const days = after.days.map((day, at) => {
    const before = work.plan.days[at]!;
    if (isSameDay(before, day)) return day;
    const early = withMorningFilled(work, before, notSoLate(before, day, work, isTimed), isLeft);
    return withoutNewHoles(before, early, work, isTimed, isLeft);
  });
  return { ...after, days };
}

/** All orders one after another, or none of them. What is so already needs nothing. */
function oneByOne(orders: Order[], work: Work): Carried {
  const kept = keptBy(orders);
  let { plan } = work;
  const told: string[] = [];
  let same: { refused: string } | null = null;
  let emptied = work.emptied ?? null;
  let left: number | null = null;
  const spared: Found[] = [];
  let isChanged = false;
  const isMore = orders.some((order) => order.do !== 'keep' && !isThere(order, plan));
  const eating = eatingAs(orders, work);
  const given = givenOver(
    dropsFirst(restingAfter(restingUntil(withoutForbidden(withoutUnplanned(orders, plan))))),
    work,
  );
  for (const said of exchanged(given, work)) {
    const own = onOneDay(aboutNew(said, work.plan, plan), orders, plan);
    const there = isMore ? inItsPlace(own, emptied, plan) : own;
    if (isMore && isThere(there, plan)) continue;
    const order = onItsDay(there, { ...work, plan, kept });
    // "Move the castle to Friday and make Thursday easier": it is.
    if (order.do === 'ease' && order.like === 'calm' && order.days?.join() === `${left}`) continue;
    const before = plan;
    const now = { ...eating, plan, at: null, kept };
    const over = withSpared(order, spared, now);
    if (over) {
      plan = over;
      continue;
    }
    const outcome = withKept(orders, now, (own) =>
      onMostDays(order, own, (one, on) =>
        inAskedHours(one, on, (open) => withRoom(one, open, (work) => checked(one, emptied, work))),
      ),
    );
    if ('refused' in outcome) {
      if (!isDone(outcome.refused, work.words)) return { ...outcome, order: said };
      plan = noted(order, plan);
      same = { refused: whySame(order, outcome.refused, { words: work.words, plan }) };
      told.push(...dinnersAfter(order, { words: work.words, plan }));
      // "Steak on Saturday, and something French on Sunday", which they have there
      if (order.do === 'eat') told.push(...servedAt(order, { words: work.words, plan }));
      continue;
    }
    isChanged = true;
    told.push(...(outcome.told ?? []));
    const after = withRest(order, before, { ...now, plan: outcome.plan });
    plan = { ...after, gone: [...(before.gone ?? []), ...goneFrom(before, after)] };
    spared.push(...sparedBy(order, before, after));
    const from = dayEmptied(before, plan);
    emptied = order.do === 'drop' ? from : null;
    left = order.do === 'put' ? from : null;
  }
  return !isChanged && same ? { ...same, plan } : { plan: withoutHoles(orders, plan, work), told };
}

type Put = Extract<Order, { do: 'put' }>;

/**
 * "The dome after lunch, and the museum in the morning": what finds no room behind another one may before it. And
 * "the Forum at eleven, lunch at one": what a later order has moved away from its hour comes last, or to nothing.
 */
function inEitherTurn(orders: Order[], work: Work): Carried {
  const carried = oneByOne(orders, work);
  const puts = orders.filter((order): order is Put => order.do === 'put');
  if (puts.length < 2) return carried;
  const isSo = (order: Put, { plan }: { plan: Plan }) =>
    isPut(order, work.plan, plan, work.telling.month);
  if ('told' in carried) {
    const lost = puts.find((order) => order.when?.at !== undefined && !isSo(order, carried));
    const other = lost && oneByOne([...orders.filter((order) => order !== lost), lost], work);
    if (!other) return carried;
    if ('refused' in other || puts.every((order) => isSo(order, other))) return other;
    return { ...carried, undone: [{ order: lost, refused: work.words.say('not_as_asked', {}) }] };
  }
  const { order: late } = carried;
  if (!late || !orders.includes(late) || puts.length < orders.length) return carried;
  const other = oneByOne([late, ...orders.filter((order) => order !== late)], work);
  return 'told' in other && puts.every((order) => isSo(order, other)) ? other : carried;
}

/** "Free Friday, we're off to Siena": nobody wants a day without plans for nothing. */
const isAllOfDay = (order: Order) => order.do === 'drop' && order.what.includes('all');

/** "The tower at sunset, and dinner after it": without the one, nothing is to be done for the other. */
const isBeside = (order: Order, undone: Order) =>
  order.do === 'put' &&
  undone.do === 'put' &&
  undone.what.some((what) => JSON.stringify(what) === JSON.stringify(order.when?.beside?.what));

/** "A day longer in Rome, and less of Florence for it": the other half is for what the app never does. */
const isForNothing = (order: Order, undone: Order) =>
  undone.do === 'refuse' &&
  ['length', 'towns'].includes(undone.why) &&
  ['ease', 'drop', 'free'].includes(order.do);

/** All orders that can be carried out: one that can't be keeps none of the others from it. */
export function carryOut(orders: Order[], work: Work): Carried {
  const carried = inEitherTurn(orders, work);
  const undone = 'refused' in carried && carried.order;
  if (!undone || !orders.includes(undone)) return carried;
  const others = orders.filter((order) => order !== undone && !isBeside(order, undone));
  if (others.some((order) => isAllOfDay(order) || isForNothing(order, undone))) return carried;
  const rest = others.length ? carryOut(others, work) : carried;
  const isChanged = ({ days }: Plan) =>
    days.some((day, at) => !isSameDay(work.plan.days[at]!, day));
  if ('told' in rest) {
    const why = { order: undone, refused: carried.refused };
    return isChanged(rest.plan) ? { ...rest, undone: [why, ...(rest.undone ?? [])] } : carried;
  }
  const { order, refused } = rest;
  return order && order !== undone
    ? { ...carried, undone: [{ order, refused }, ...(rest.undone ?? [])] }
    : carried;
}
