import { cityOf } from '../../../../planner/guide/places';
import { entriesOf, type DayEntry } from '../../../../trips/hours/dayEntries';
import type { StoredDay } from '../../../../trips/trips';
import { isWished, notFull } from '../../../hours/askedHours';
import { canGo, isSet } from '../../../hours/whatStays';
import {
  cityOfDay,
  mostVisits,
  isSameTown,
  daysAt,
  type Outcome,
  type Plan,
  type Work,
} from '../../../plan';
import { isInTown } from '../../../hours/atHour';
import { limitsOf, withEntries, worthOf } from '../../../hours/fitting';
import { noticedOn } from '../../../hours/noticed';
import { bestDayFor } from '../../../hours/rehome';
import { exchangeDays } from '../../../doing/exchangeDays';
import { withoutStop } from '../../../doing/movePlace';
import { withOtherTable } from '../../../doing/otherHour';
import { tablesChanged } from '../../../doing/tablesTold';
import type { Order, What } from '../../order';
import { foundOn, guidePlace, type Found } from '../found';

type Put = Extract<Order, { do: 'put' }>;
/** What may need more time than its day has. */
type Needing = Extract<Order, { do: 'put' | 'stay' }>;

/** What can leave a day for another one, the least worth first. */
export const movableOn = ({ days }: Plan, at: number): DayEntry[] =>
  entriesOf(days[at]!)
    .filter((one) => canGo(one) && !isSet(one) && !isWished(days[at]!, one))
    .sort((one, other) => worthOf(one.stop!) - worthOf(other.stop!));

/** The least of each day on which a new place could be. */
function leastOfEach([what]: What[], plan: Plan): Found[] {
  const place = typeof what === 'object' && 'place' in what ? guidePlace(what.place) : null;
  const city = place && cityOf(place.place.id);
  return plan.days.flatMap((day, at) => {
    const [least] = city && cityOfDay(day) === city ? movableOn(plan, at) : [];
    return least ? [{ entry: least, at }] : [];
  });
}

/** What could make room for an order on its day: nothing that it names, and no hour that is set. */
function inWay(order: Needing, plan: Plan): Found[] {
  const { what, days } = order;
  const instead = (order.do === 'put' && order.instead) || [];
  // Of "another museum", none is worth it.
  if (what.some((one) => typeof one === 'object' && 'kind' in one && !one.nth)) return [];
  const named = [...what, ...instead].flatMap((one) => foundOn(plan, one, null));
  const [at = named[0]?.at, ...more] = days ?? [];
  const isOnSeveral = order.do === 'stay' && !days && named.some((one) => one.at !== at);
  if (order.do === 'put' && more.length)
    return leastOfEach(what, plan).filter((one) => days!.includes(one.at));
  if (more.length || isOnSeveral) return [];
  if (at === undefined) return leastOfEach(what, plan);
  return movableOn(plan, at)
    .filter((one) => !named.some(({ entry }) => entry.stop === one.stop))
    .map((entry) => ({ entry, at }));
}

/** The plan with a stop that has lost its day on another one of the same stay; null when none has room. */
function onOtherDay(work: Work, entry: DayEntry, from: number): Plan | null {
  const { plan, telling } = work;
  const others = notFull(plan.days, daysAt({ ...work, at: null })).filter(
    (at) => at !== from && isSameTown(plan.days[at]!, plan.days[from]!),
  );
  const found = bestDayFor(others, entry, work) ?? bestDayFor(others, entry, work, mostVisits + 1);
  if (!found) return null;
  const day = withEntries(plan.days[found.at]!, found.entries, telling);
  return { ...plan, days: plan.days.with(found.at, day) };
}

/** Whether it is only about the order of a day, or a bit earlier: nobody gives up another sight for that. */
const isTurn = ({ what, when, days }: Put, plan: Plan) =>
  (!!when?.beside || when?.edge === 'last' || when?.by !== undefined) &&
  what.every((one) => foundOn(plan, one, days).length);

/** Whether it is to be at an hour at which they haven't come yet: no room helps there. */
const isTooSoon = ({ what, when, days }: Put, { plan, telling }: Work) =>
  when?.at !== undefined &&
  when.limit !== 'earliest' &&
  what
    .flatMap((one) => days ?? foundOn(plan, one, null).map(({ at }) => at))
    .some((at) => !isInTown(plan.days[at]!) && when.at! < limitsOf(plan.days[at]!, telling).start);

const isNeeding = (order: Order, work: Work): order is Needing =>
  order.do === 'stay' ||
  (order.do === 'put' && !isTurn(order, work.plan) && !isTooSoon(order, work));

/** A longer visit that leaves no time for a table of its day: they eat elsewhere then. */
function withMealElsewhere(
  order: Order,
  work: Work,
  carry: (work: Work) => Outcome,
): Outcome | null {
  const { plan } = work;
  const [at, ...more] =
    order.do === 'stay'
      ? new Set(order.what.flatMap((one) => foundOn(plan, one, order.days).map((own) => own.at)))
      : [];
  if (at === undefined || more.length) return null;
  const planWith = (day: StoredDay) => ({ ...plan, days: plan.days.with(at, day) });
  const day = withOtherTable(work, plan.days[at]!, (free) => {
    const done = carry({ ...work, plan: planWith(free) });
    return 'plan' in done ? done.plan.days[at]! : null;
  });
  return day && { plan: planWith(day), told: tablesChanged(work, planWith(day)) };
}

/** So long a visit takes most of its day, in minutes. */
const LONG = 200;

/** "Versailles on Thursday": that day changes places with the one that Versailles has for itself. */
export function withDaysTurned(order: Order, work: Work): Outcome | null {
  if (order.do !== 'put' || order.when || order.instead) return null;
  const [at, ...others] = order.days ?? [];
  const [own, ...more] = order.what.flatMap((one) => foundOn(work.plan, one, null));
  if (!own || more.length || at === undefined || others.length || own.at === at) return null;
  const { from, to } = own.entry;
  const isKept = [at, own.at].some((one) => work.kept?.includes(one));
  if (isKept || (to ?? 0) - (from ?? 0) < LONG) return null;
  const turned = exchangeDays(work, own.at, at);
  return 'plan' in turned ? turned : null;
}

/** An order for which its day has no room, with one of the other stops there on another day. */
export function withRoom(order: Order, work: Work, carry: (work: Work) => Outcome): Outcome {
  const outcome = carry(work);
  if ('plan' in outcome || !isNeeding(order, work)) return outcome;
  const [least] = inWay(order, work.plan)
    .flatMap(({ entry, at }) => {
      const days = withoutStop(work.plan, { stop: entry.stop!, at }, work);
      const done = carry({ ...work, plan: { ...work.plan, days } });
      const plan = 'plan' in done && onOtherDay({ ...work, plan: done.plan }, entry, at);
      return plan ? { done: { ...done, plan }, change: noticedOn(work.plan.days, plan.days) } : [];
    })
    .sort((one, other) => one.change - other.change);
  return (
    least?.done ?? withMealElsewhere(order, work, carry) ?? withDaysTurned(order, work) ?? outcome
  );
}
