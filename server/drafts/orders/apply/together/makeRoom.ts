import { cityOf } from '../../../../planner/guide/places';
import { entriesOf, type DayEntry } from '../../../../trips/hours/dayEntries';
import type { StoredDay } from '../../../../trips/trips';
import { isWished, notFull } from '../../../hours/askedHours';
import { canGo, isDayTrip, isSet } from '../../../hours/whatStays';
import {
  cityOfDay,
  mostVisits,
  isJourney,
  isSameTown,
  daysAt,
  type Outcome,
  type Plan,
  type Work,
} from '../../../plan';
import { isInTown } from '../../../hours/atHour';
import { limitsOf, withEntries, worthOf } from '../../../hours/fitting';
import { missedIn } from '../../../hours/missed';
import { goesHome } from '../../../hours/lastVisit';
import { noticedOn } from '../../../hours/noticed';
import { bestDayFor } from '../../../hours/rehome';
import { exchangeDays } from '../../../doing/exchangeDays';
import { isDone } from '../../../doing/isDone';
import { withoutStop } from '../../../doing/movePlace';
import { withOtherTable } from '../../../doing/otherHour';
import { tablesChanged } from '../../../doing/tablesTold';
import type { Order, What } from '../../order';
import { foundOn, guidePlace, type Found } from '../found';
import { inPlaceOfLess } from './inPlaceOfLess';
import { withDayElsewhere } from './dayElsewhere';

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

/** So long a visit takes most of its day, in minutes, as any out of town does. */
const LONG = 200;

/** "Versailles on Thursday": that day changes places with the one that Versailles has for itself. */
export function withDaysTurned(order: Order, work: Work, isAnyway = false): Outcome | null {
  if (order.do !== 'put' || order.when || order.instead) return null;
  const [at, ...others] = order.days ?? [];
  const [own, ...more] = order.what.flatMap((one) => foundOn(work.plan, one, null));
  if (!own || more.length || at === undefined || others.length || own.at === at) return null;
  const { from, to } = own.entry;
  const isKept = [at, own.at].some((one) => work.kept?.includes(one));
  const isLong = isDayTrip(own.entry) || (to ?? 0) - (from ?? 0) >= LONG;
  // Who comes or goes on one of them has no time for all of the other, unless it is for what takes a day.
  const isShort = [at, own.at].some((one) => {
    const day = work.plan.days[one]!;
    return isJourney(day) || !!day.record.needs_arrival_flight || goesHome(day);
  });
  if (isKept || (!isLong && (!isAnyway || isShort))) return null;
  const turned = exchangeDays(work, own.at, at);
  const isThere = 'plan' in turned && foundOn(turned.plan, order.what[0]!, [at]).length > 0;
  return isThere ? turned : null;
}

/** What could make room on one day, alone or two together. */
const setsOf = (all: Found[]): [Found[][], Found[][]] => [
  all.map((one) => [one]),
  all.flatMap((one, turn) =>
    all.slice(turn + 1).flatMap((other) => (other.at === one.at ? [[one, other]] : [])),
  ),
];

/** What each minute costs that something is later than the hour that was said. */
const LATE = 7;

/** So much worse a plan is where what an order names isn't at its hour. */
const offBy = (order: Order, plan: Plan): number =>
  order.do === 'put' && order.when?.at !== undefined && !order.when.limit
    ? order.what
        .flatMap((what) => foundOn(plan, what, order.days))
        .reduce((sum, { entry }) => sum + LATE * Math.abs(entry.from! - order.when!.at!), 0)
    : 0;

/** What is noticed least of an order with some of the other stops of its day on other days, or else left out. */
function inRoomOf(
  order: Order,
  sets: Found[][],
  work: Work,
  carry: (work: Work) => Outcome,
  isLeftOut = false,
): Outcome | null {
  const [least] = sets
    .flatMap((gone) => {
      const days = gone.reduce(
        (now, { entry, at }) =>
          withoutStop({ ...work.plan, days: now }, { stop: entry.stop!, at }, work),
        work.plan.days,
      );
      const done = carry({ ...work, plan: { ...work.plan, days } });
      if ('refused' in done) return [];
      const plan = gone.reduce<Plan | null>((now, { entry, at }) => {
        const task = now && { ...work, plan: now };
        const moved = task && onOtherDay(task, entry, at);
        return moved ?? (isLeftOut && task ? (inPlaceOfLess({ entry, at }, task) ?? now) : null);
      }, done.plan);
      return plan
        ? {
            done: { ...done, plan },
            change:
              noticedOn(work.plan.days, plan.days) + missedIn(work.plan, plan) + offBy(order, plan),
          }
        : [];
    })
    .sort((one, other) => one.change - other.change);
  return least?.done ?? null;
}

/**
 * An order for which its day has no room, with one or two of the other stops there on another day. Where none has room
 * for them, the days change places, or the least of them goes for what is in the plan already.
 */
export function withRoom(
  order: Order,
  work: Work,
  carry: (work: Work) => Outcome,
  /** "On another day": the rest of its own isn't meant. */
  mayTurn = true,
): Outcome {
  const outcome = carry(work);
  if ('plan' in outcome || isDone(outcome.refused, work.words)) return outcome;
  if (!isNeeding(order, work)) return outcome;
  const [each, pairs] = setsOf(inWay(order, work.plan));
  // Who adds something is asked before anything goes for it.
  const isPlanned = order.what.some((one) => foundOn(work.plan, one, null).length);
  const isFixed = isPlanned || (order.do === 'put' && !!order.when?.isBooked);
  return (
    inRoomOf(order, each, work, carry) ??
    withMealElsewhere(order, work, carry) ??
    (mayTurn ? withDaysTurned(order, work) : null) ??
    inRoomOf(order, pairs, work, carry) ??
    (mayTurn ? withDaysTurned(order, work, true) : null) ??
    (mayTurn && isFixed
      ? withDayElsewhere(order, work, (now) => withRoom(order, now, carry, false))
      : null) ??
    (isPlanned ? inRoomOf(order, [...each, ...pairs], work, carry, true) : null) ??
    outcome
  );
}
