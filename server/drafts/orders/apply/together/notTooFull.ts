import { entriesOf, isSame, type DayEntry } from '../../../../trips/hours/dayEntries';
import { timed } from '../../../hours/dayItems';
import { withEntries } from '../../../hours/fitting';
import { notFull } from '../../../hours/askedHours';
import { gapElsewhere, gapOn } from '../../../hours/gapElsewhere';
import { mealOf } from '../../../hours/mealOf';
import { noticedOn } from '../../../hours/noticed';
import { withoutStop } from '../../../doing/movePlace';
import { isSameTown, type Outcome, type Plan, type Work } from '../../../plan';
import type { Order } from '../../order';
import { foundOn } from '../found';
import { withEvening } from '../placing/onAnyDay';
import { movableOn, withDaysTurned, withRoom } from './makeRoom';

type Put = Extract<Order, { do: 'put' }>;
type Carry = (order: Order, work: Work) => Outcome;

/** What an order puts on another day, and the two days. */
interface Move {
  entry: DayEntry;
  from: number;
  to: number;
}

function moveBy(order: Order, { plan, kept }: Work, after: Plan): Move | null {
  if (order.do !== 'put' || order.instead || !order.days || order.what.length !== 1) return null;
  const [own, ...more] = foundOn(plan, order.what[0]!, null);
  const [now] = foundOn(after, order.what[0]!, order.days);
  if (!own?.entry.stop || more.length || mealOf(own.entry) || !now || own.at === now.at)
    return null;
  const isOpen = !kept?.includes(own.at) && isSameTown(plan.days[own.at]!, plan.days[now.at]!);
  return isOpen ? { entry: own.entry, from: own.at, to: now.at } : null;
}

const lengthOf = ({ from, to }: DayEntry) => (to ?? 0) - (from ?? 0);

/** Nobody minds a last visit that is over by then. */
const EVENING = 1110;
const lastOf = (plan: Plan, at: number) =>
  Math.max(EVENING, ...timed(entriesOf(plan.days[at]!)).map((one) => (mealOf(one) ? 0 : one.to!)));

/** So many minutes a day is longer for what has come to it, and has less for what there is to see. */
function tooMuch(before: Plan, after: Plan, { entry, to }: Move): number {
  const now = entriesOf(after.days[to]!).filter((one) => !mealOf(one));
  const cut = [entry, ...entriesOf(before.days[to]!)].flatMap((old) =>
    now.flatMap((one) => (isSame(one, old) ? Math.max(0, lengthOf(old) - lengthOf(one)) : [])),
  );
  return cut.reduce((sum, one) => sum + one, lastOf(after, to) - lastOf(before, to));
}

/** A glance at a bridge takes no time that others could need. */
const LEAST = 40;
/** So much less of that is worth it that something else is on another day, and what each minute of it costs. */
const [WORTH, CUT] = [30, 7];

/**
 * "The Uffizi on Friday": Thursday has room for something of that day now, and is still the shorter for it, or another
 * day has.
 */
function givenBack(
  work: Work,
  move: Move,
  most: number,
  carry: (work: Work) => Outcome,
): Outcome | null {
  const { plan, telling } = work;
  const { entry: moved, from, to } = move;
  const [best] = movableOn(plan, to)
    .filter((one) => lengthOf(one) >= LEAST && 2 * lengthOf(one) <= lengthOf(moved))
    .flatMap((entry) => {
      const left = { ...plan, days: withoutStop(plan, { stop: entry.stop!, at: to }, work) };
      const done = carry({ ...work, plan: left });
      const much = 'plan' in done ? tooMuch(plan, done.plan, move) : Infinity;
      if ('refused' in done || much > most) return [];
      const now = { ...work, plan: done.plan };
      const [home] = notFull(plan.days, [from]);
      const gap =
        (home === undefined ? null : gapOn(entry, home, now)) ?? gapElsewhere(entry, to, now);
      if (!gap) return [];
      const day = withEntries(done.plan.days[gap.at]!, gap.entries, telling);
      const after = { ...done.plan, days: done.plan.days.with(gap.at, day) };
      const cost = noticedOn(plan.days, after.days, moved.stop) + gap.cost + CUT * much;
      return { done: { ...done, plan: after }, cost };
    })
    .sort((one, other) => one.cost - other.cost);
  return best?.done ?? null;
}

/** "On another day": the one that has the most room for it, with less of its own if need be. */
function onEmptiest(order: Put, work: Work, carry: Carry): Outcome | null {
  const { plan } = work;
  const [best] = notFull(plan.days, withEvening(plan, order.days ?? [], order.when))
    .flatMap((at) => {
      const done = notTooFull({ ...order, days: [at] }, work, carry);
      const move = 'plan' in done && moveBy(order, work, done.plan);
      if (!move) return [];
      const much = Math.max(0, tooMuch(plan, done.plan, move));
      return { done, cost: noticedOn(plan.days, done.plan.days, move.entry.stop) + CUT * much };
    })
    .sort((one, other) => one.cost - other.cost);
  return best?.done ?? null;
}

/**
 * An order with the room that it needs. Where that makes a day too full, the one from which something has come takes
 * something of it, or they change places.
 */
export function notTooFull(order: Order, work: Work, carry: Carry): Outcome {
  const own = (now: Work) => carry(order, now);
  const outcome = withRoom(order, work, own);
  const move = 'plan' in outcome ? moveBy(order, work, outcome.plan) : null;
  const much = move && 'plan' in outcome ? tooMuch(work.plan, outcome.plan, move) : 0;
  if (!move || much <= 0) return outcome;
  if (order.do === 'put' && order.days!.length > 1)
    return onEmptiest(order, work, carry) ?? outcome;
  return withDaysTurned(order, work) ?? givenBack(work, move, much - WORTH, own) ?? outcome;
}
