import { entriesOf, isSame, type DayEntry } from '../../../trips/hours/dayEntries';
import { dinnerAfter } from '../../doing/askedDays';
import { isDone } from '../../doing/isDone';
import { isSameDay } from '../../draftDays';
import { withoutNewHoles } from '../../hours/withoutHole';
import { visitsOf, type Outcome, type Plan, type Work } from '../../plan';
import type { Order } from '../order';
import { apply } from './apply';
import { lessAsked, noted, reopened } from './askedHours';
import { check } from './check';
import { eatingAs, whyServed, withoutForbidden, withoutUnplanned } from './eat';
import { sparedBy, withRest, withSpared } from './elsewhere';
import { exchanged } from './exchanged';
import { foundOn, standingOf, type Found } from './found';
import { restingAfter, restingUntil } from './free';
import { isPut } from './isPut';
import { withRoom } from './makeRoom';
import { onMostDays } from './mostDays';
import { aboutNew } from './stay';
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

/** "Skip the castle and see the tower instead", which stands in the plan already */
const isThere = (order: Order, plan: Plan) =>
  order.do === 'put' &&
  !order.days &&
  !order.when &&
  !order.instead &&
  order.what.every(
    (what) => typeof what === 'object' && 'place' in what && standingOf(plan, what.place),
  );

/** The only day from which something has been taken, from 0: what is put next takes its place. */
function dayEmptied(before: Plan, after: Plan): number | null {
  const days = after.days.flatMap((day, at) =>
    visitsOf(day).length < visitsOf(before.days[at]!).length ? [at] : [],
  );
  return days.length === 1 ? days[0]! : null;
}

/** "Skip the castle and add a garden": in the room that the castle leaves, or else wherever there is some. */
function applyAfter(order: Order, emptied: number | null, work: Work): Outcome {
  // "Skip the hill, we want to rest": what has gone has made the day calmer.
  const isCalmer = order.do === 'ease' && order.like === 'calm' && emptied !== null;
  if (isCalmer && (order.days ?? [emptied]).join() === `${emptied}`) return { plan: work.plan };
  const isPut = order.do === 'put' && !order.days && !order.when && !order.instead;
  const isNew =
    isPut &&
    order.what.every(
      (what) =>
        typeof what === 'object' &&
        ('place' in what ? !standingOf(work.plan, what.place) : 'kind' in what && !what.nth),
    );
  if (!isNew || emptied === null) return apply(order, work);
  const there = apply({ ...order, days: [emptied] }, work);
  return 'plan' in there ? there : apply(order, work);
}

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

/** The order that couldn't be carried out, and why; or the plan after all of them. */
type Carried =
  | { plan: Plan; told: string[] }
  /** Where all is so already, the plan knows that it shall stay so. */
  | { refused: string; order?: Order; plan?: Plan };

/** "Dinner on Monday", which there is: that may have been a question, or the half of a wish. */
function whySame(
  order: Order,
  refused: string,
  { plan, words }: Pick<Work, 'plan' | 'words'>,
): string {
  if (order.do === 'eat') return whyServed(order, { words, plan }) ?? refused;
  // "Start at seven every day": nobody lands earlier for that, but another day can begin then.
  const { begins } = order as { begins?: number };
  const isLater = ({ from }: DayEntry) => from === null || from > begins!;
  if (begins !== undefined && !order.days && plan.days.flatMap(entriesOf).every(isLater))
    return words.say('which_day', {});
  if (order.do === 'day' && order.ends !== undefined)
    return [
      refused,
      ...(order.days ?? []).flatMap((at) => dinnerAfter({ plan, words }, at, order.ends!)),
    ].join(' ');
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
  if (orders.some(({ do: does }) => does === 'free' || does === 'trip')) return after;
  const timed = orders.flatMap((order) =>
    order.do === 'put' && order.when && !order.when.edge
      ? order.what.flatMap((what) => foundOn(after, what, order.days))
      : [],
  );
  const isTimed = (entry: DayEntry) => timed.some((one) => isSame(one.entry, entry));
  const left = after.days.flatMap(entriesOf);
  const isLeft = (entry: DayEntry) =>
    left.some(({ stop }) => !!stop?.stop_key && stop.stop_key === entry.stop?.stop_key);
  const days = after.days.map((day, at) =>
    isSameDay(work.plan.days[at]!, day)
      ? day
      : withoutNewHoles(work.plan.days[at]!, day, work, isTimed, isLeft),
  );
  return { ...after, days };
}

/** All orders one after another, or none of them. What is so already needs nothing. */
function oneByOne(orders: Order[], work: Work): Carried {
  const kept = keptBy(orders);
  let { plan } = work;
  const told: string[] = [];
  let same: { refused: string } | null = null;
  let emptied: number | null = null;
  const spared: Found[] = [];
  let isChanged = false;
  const isMore = orders.some((order) => order.do !== 'keep' && !isThere(order, plan));
  const eating = eatingAs(orders, work);
  for (const said of exchanged(
    restingAfter(restingUntil(withoutForbidden(withoutUnplanned(orders, plan)))),
    work,
  )) {
    const order = aboutNew(said, work.plan, plan);
    if (isMore && isThere(order, plan)) continue;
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
      if (!isDone(outcome.refused, work.words)) return { ...outcome, order };
      plan = noted(order, plan);
      same = { refused: whySame(order, outcome.refused, { words: work.words, plan }) };
      continue;
    }
    isChanged = true;
    told.push(...(outcome.told ?? []));
    const after = withRest(order, before, { ...now, plan: outcome.plan });
    plan = { ...after, gone: [...(before.gone ?? []), ...goneFrom(before, after)] };
    spared.push(...sparedBy(order, before, after));
    emptied = order.do === 'drop' ? dayEmptied(before, plan) : null;
  }
  return !isChanged && same ? { ...same, plan } : { plan: withoutHoles(orders, plan, work), told };
}

/** "The dome after lunch, and the museum in the morning": what finds no room behind another one may before it. */
export function carryOut(orders: Order[], work: Work): Carried {
  const carried = oneByOne(orders, work);
  const late = 'refused' in carried && carried.order;
  const puts = orders.filter((order) => order.do === 'put');
  if (!late || !orders.includes(late) || puts.length < Math.max(2, orders.length)) return carried;
  const other = oneByOne([late, ...orders.filter((order) => order !== late)], work);
  const isSo = (order: (typeof puts)[number]) =>
    'told' in other && isPut(order, work.plan, other.plan, work.telling.month);
  return puts.every(isSo) ? other : carried;
}
