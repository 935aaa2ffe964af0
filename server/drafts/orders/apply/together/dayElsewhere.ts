import { entriesOf } from '../../../../trips/hours/dayEntries';
import type { StoredDay } from '../../../../trips/trips';
import { exchangeDays } from '../../../doing/exchangeDays';
import { isDone } from '../../../doing/isDone';
import { isWished, notFull } from '../../../hours/askedHours';
import { missedIn } from '../../../hours/missed';
import { noticedOn } from '../../../hours/noticed';
import { isDayTrip } from '../../../hours/whatStays';
import { daysAt, type Outcome, type Plan, type Work } from '../../../plan';
import type { Order, What } from '../../order';
import { foundOn } from '../found';

/** Where one goes for a meal, or a swim, changes no day. */
const isAnywhere = (what: What) => typeof what === 'object' && !('place' in what);

/** Who has asked for something on a day wants it there. */
const isAsked = (day: StoredDay) =>
  entriesOf(day).some((one) => isDayTrip(one) && isWished(day, one));

const hasTrip = ({ days }: Plan, at: number) => entriesOf(days[at]!).some(isDayTrip);

/** The days with which one could change places for an order: any, if it is spent out of town, or else the one from which that comes. */
function othersFor(order: Extract<Order, { do: 'put' }>, at: number, work: Work): number[] {
  const { plan, kept = [] } = work;
  const isOut = hasTrip(plan, at);
  const own = order.what.flatMap((one) => foundOn(plan, one, null).map((found) => found.at));
  return notFull(plan.days, daysAt({ ...work, at: null }))
    .filter((other) => other !== at && !kept.includes(other))
    .filter((other) => (isOut ? !hasTrip(plan, other) : own.includes(other)));
}

/**
 * "We have tickets for the Louvre on Wednesday at ten", when they were to be in Versailles: that day changes places with
 * another one, the one for which the least changes.
 */
export function withDayElsewhere(
  order: Order,
  work: Work,
  carry: (work: Work) => Outcome,
): Outcome | null {
  const { plan, kept } = work;
  const [at, ...more] =
    (order.do === 'put' && order.when && !order.when.beside && order.days) || [];
  if (order.do !== 'put' || at === undefined || more.length || kept?.includes(at)) return null;
  if (order.what.some(isAnywhere) || isAsked(plan.days[at]!)) return null;
  const [best] = othersFor(order, at, work)
    .flatMap((other) => {
      const turned = exchangeDays(work, at, other);
      if ('refused' in turned || hasTrip(plan, at) !== hasTrip(turned.plan, other)) return [];
      const then = carry({ ...work, plan: turned.plan });
      // It may stand at its hour on the day that has come there.
      const isSo = 'refused' in then && isDone(then.refused, work.words);
      const done = isSo ? turned : then;
      const missed = 'plan' in done ? missedIn(plan, done.plan) : Infinity;
      // Nothing goes for that which could have stayed.
      if ('refused' in done || (missed > 0 && !hasTrip(plan, at))) return [];
      return { done, change: noticedOn(plan.days, done.plan.days) + missed };
    })
    .sort((one, other) => one.change - other.change);
  return best?.done ?? null;
}
