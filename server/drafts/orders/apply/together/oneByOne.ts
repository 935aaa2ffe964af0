import { isDone } from '../../../doing/isDone';
import { hours, inWayOf } from '../../../doing/freeHours';
import { isSleptIn } from '../../../doing/laterStart';
import { lastVisit } from '../../../hours/lastVisit';
import { keysOn, visitsOf, type Outcome, type Plan, type Work } from '../../../plan';
import { entriesOf } from '../../../../trips/hours/dayEntries';
import type { Order } from '../../order';
import { noted } from './askedHours';
import { carryOne } from './carryOne';
import type { Carried } from './carryOut';
import { servedAt } from '../eating/eatenLike';
import { atOneTable, eatingAs, withoutForbidden, withoutUnplanned } from './eatingOrders';
import { sparedBy, withRest, withSpared } from './elsewhere';
import { calmerLast, clearedFirst, dayEmptied, dropsFirst, inItsPlace, isThere } from './emptied';
import { exchanged } from './exchanged';
import type { Found } from '../found';
import { backFromDawn, restingAfter, restingUntil, withDinnerKept } from '../free';
import { givenOver } from './givenOver';
import { withMealsOnce } from './mealsOnce';
import { onItsDay } from './onItsDay';
import { onOneDay } from './onOneDay';
import { aboutNew } from '../stay';
import { dinnersAfter, freedOn, timeForIt, whySame } from './whySame';
import { withoutTablesLeft } from './tablesLeft';
import { withAllThatGoes } from './whatGoes';
import { withoutHoles } from './withoutHoles';
import { withTreatsInTime } from './treatsInTime';

/** What has left a plan, so that nobody is offered it again. */
const goneFrom = (before: Plan, after: Plan): string[] => {
  const kept = keysOn(...after.days);
  return before.days
    .flatMap(visitsOf)
    .flatMap(({ stop_key: key }) => (key && !kept.includes(key) ? key : []));
};

/** The days of which a message says that they stay as they are. */
const keptBy = (orders: Order[]) =>
  orders.flatMap((order) =>
    order.do === 'keep' && !order.what && !order.part ? (order.days ?? []) : [],
  );

/** The orders as they can follow each other, some of them put together. */
function inTurn(orders: Order[], work: Work): Order[] {
  const known = withAllThatGoes(
    withoutForbidden(withoutUnplanned(atOneTable(orders), work.plan)),
    work.plan,
  );
  const rested = clearedFirst(
    restingAfter(restingUntil(backFromDawn(known, work.plan))),
    work.plan,
  );
  return exchanged(givenOver(calmerLast(dropsFirst(rested)), work), work);
}

type Done = Extract<Carried, { told: string[] }>;

/** What the orders so far have come to. */
interface SoFar {
  plan: Plan;
  told: string[];
  isChanged: boolean;
  /** What to say where nothing changes, as all is so already. */
  same: string | null;
  /** The day from which the last order has taken something out, or to another day. */
  emptied: number | null;
  left: number | null;
  /** What calmer days have given up. */
  spared: Found[];
}

/** "Skip the hot spring, we'd like to be back earlier": without it, they are. */
function isHomeSooner(order: Order, before: Plan, now: Plan): boolean {
  if (order.do !== 'day' || order.edge !== 'end' || (order.by ?? 0) >= 0) return false;
  const endsIn = ({ days }: Plan, at: number) => lastVisit(entriesOf(days[at]!));
  return !!order.days?.every((at) => endsIn(now, at) <= endsIn(before, at) + order.by!);
}

/** An order as it is meant after those before it; null where they have done it. */
function meantNow(said: Order, orders: Order[], work: Work, now: SoFar): Order | null {
  const { plan, emptied, left } = now;
  const isMore = orders.some((order) => order.do !== 'keep' && !isThere(order, work.plan));
  const own = onOneDay(aboutNew(said, work.plan, plan), orders, plan);
  const there = isMore ? inItsPlace(own, emptied, plan) : own;
  if (isMore && isThere(there, plan)) return null;
  const order = onItsDay(there, { ...work, plan });
  // "Move the castle to Friday and make Thursday easier": it is.
  const isEased = order.do === 'ease' && order.like === 'calm' && order.days?.join() === `${left}`;
  // "Drop the museum and let us sleep in": without it, the day begins late enough.
  const isLie = order.do === 'day' && order.edge === 'begin' && order.by === undefined;
  const isLate =
    isLie && !!order.days?.every((at) => isSleptIn(plan.days[at]!, work.plan.days[at]!));
  // "No aquarium, a free morning instead": without it, it is free.
  const isFreed =
    order.do === 'free' &&
    !order.activity &&
    !!order.part &&
    emptied !== null &&
    order.days?.join() === `${emptied}` &&
    !inWayOf(entriesOf(plan.days[emptied]!), hours[order.part]).length;
  const isSo = isEased || isLate || isFreed || isHomeSooner(order, work.plan, plan);
  return isSo ? null : order;
}

/** After an order that has changed the plan. */
function afterChange(
  said: Order,
  order: Order,
  outcome: Extract<Outcome, { plan: Plan }>,
  work: Work,
  now: SoFar,
): SoFar {
  const before = now.plan;
  const after = withRest(order, before, { ...work, plan: outcome.plan });
  const plan = { ...after, gone: [...(before.gone ?? []), ...goneFrom(before, after)] };
  const from = dayEmptied(before, plan);
  return {
    ...now,
    plan,
    told: [
      ...now.told,
      ...(outcome.told ?? []),
      ...timeForIt(order, { ...work, plan }),
      ...freedOn(said, order, { ...work, plan }),
    ],
    isChanged: true,
    emptied: order.do === 'drop' ? from : null,
    left: order.do === 'put' ? from : null,
    spared: [...now.spared, ...sparedBy(order, before, after)],
  };
}

/** After an order for what is so already: it shall stay so. */
function afterSame(order: Order, refused: string, { words }: Work, now: SoFar): SoFar {
  const plan = noted(order, now.plan);
  // "Steak on Saturday, and something French on Sunday", which they have there
  const served = order.do === 'eat' ? servedAt(order, { words, plan }) : [];
  return {
    ...now,
    plan,
    same: whySame(order, refused, { words, plan }),
    told: [
      ...now.told,
      ...dinnersAfter(order, { words, plan }),
      ...timeForIt(order, { words, plan }),
      ...served,
    ],
  };
}

/** "Dinner at half past five", for which there is time once what comes before it has moved up. */
function inTimeAfterAll(orders: Order[], done: Done, work: Work): Done {
  const [order, ...more] = orders;
  const isMeal =
    order?.do === 'put' &&
    order.when?.at !== undefined &&
    order.what.every((one) => typeof one === 'object' && 'meal' in one);
  if (!isMeal || more.length || !done.told.length) return done;
  const again = carryOne(order, orders, null, { ...work, plan: done.plan });
  return 'plan' in again && !again.told?.length ? { plan: again.plan, told: [] } : done;
}

/** All orders one after another, or none of them. */
export function oneByOne(orders: Order[], work: Work): Carried {
  const eating = { ...eatingAs(orders, work), at: null, kept: keptBy(orders) };
  let now: SoFar = {
    plan: work.plan,
    told: [],
    isChanged: false,
    same: null,
    emptied: work.emptied ?? null,
    left: null,
    spared: [],
  };
  for (const said of inTurn(orders, work)) {
    const order = meantNow(said, orders, { ...work, kept: eating.kept }, now);
    if (!order) continue;
    const own = { ...eating, plan: now.plan };
    const over = withSpared(order, now.spared, own);
    if (over) {
      now = { ...now, plan: over };
      continue;
    }
    const outcome = carryOne(order, withDinnerKept(orders), now.emptied, own);
    if ('plan' in outcome) now = afterChange(said, order, outcome, own, now);
    else if (isDone(outcome.refused, work.words))
      now = afterSame(order, outcome.refused, work, now);
    else return { ...outcome, order: said };
  }
  const { plan, told, isChanged, same } = now;
  return !isChanged && same !== null
    ? { refused: same, plan }
    : inTimeAfterAll(
        orders,
        {
          plan: withTreatsInTime(
            withMealsOnce(withoutTablesLeft(withoutHoles(orders, plan, work), work), work),
            work,
          ),
          told,
        },
        eating,
      );
}
