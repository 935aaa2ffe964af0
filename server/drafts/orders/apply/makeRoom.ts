import { cityOf } from '../../../planner/guide/places';
import { entriesOf, type DayEntry } from '../../../trips/hours/dayEntries';
import { canGo } from '../../hours/leastLeftOut';
import {
  cityOfDay,
  mostVisits,
  isSameTown,
  daysAt,
  type Outcome,
  type Plan,
  type Work,
} from '../../plan';
import { withEntries, worthOf } from '../../hours/fitting';
import { bestDayFor } from '../../hours/rehome';
import { withoutStop } from '../../doing/movePlace';
import type { Order, What } from '../order';
import { foundOn, guidePlace, type Found } from './found';

type Put = Extract<Order, { do: 'put' }>;

/** What can leave a day for another one, the least worth first. */
const movableOn = ({ days }: Plan, at: number): DayEntry[] =>
  entriesOf(days[at]!)
    .filter((one) => canGo(one) && !one.stop!.visit?.is_written)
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
function inWay({ what, instead = [], days }: Put, plan: Plan): Found[] {
  // Of "another museum", none is worth it.
  if (what.some((one) => typeof one === 'object' && 'kind' in one && !one.nth)) return [];
  const named = [...what, ...instead].flatMap((one) => foundOn(plan, one, null));
  const [at = named[0]?.at, ...more] = days ?? [];
  if (more.length) return [];
  if (at === undefined) return leastOfEach(what, plan);
  return movableOn(plan, at)
    .filter((one) => !named.some(({ entry }) => entry.stop === one.stop))
    .map((entry) => ({ entry, at }));
}

/** The plan with a stop that has lost its day on another one of the same stay; null when none has room. */
function onOtherDay(work: Work, entry: DayEntry, from: number): Plan | null {
  const { plan, telling } = work;
  const others = daysAt({ ...work, at: null }).filter(
    (at) => at !== from && isSameTown(plan.days[at]!, plan.days[from]!),
  );
  const found = bestDayFor(others, entry, work) ?? bestDayFor(others, entry, work, mostVisits + 1);
  if (!found) return null;
  const day = withEntries(plan.days[found.at]!, found.entries, telling);
  return { ...plan, days: plan.days.with(found.at, day) };
}

/** Whether it is only about the order of what stands on a day: nobody gives up another sight for that. */
const isTurn = ({ what, when, days }: Put, plan: Plan) =>
  (!!when?.beside || when?.edge === 'last') && what.every((one) => foundOn(plan, one, days).length);

/** An order for which its day has no room, with one of the other stops there on another day. */
export function withRoom(order: Order, work: Work, carry: (work: Work) => Outcome): Outcome {
  const outcome = carry(work);
  if ('plan' in outcome || order.do !== 'put' || isTurn(order, work.plan)) return outcome;
  for (const { entry, at } of inWay(order, work.plan)) {
    const days = withoutStop(work.plan, { stop: entry.stop!, at }, work);
    const done = carry({ ...work, plan: { ...work.plan, days } });
    const plan = 'plan' in done && onOtherDay({ ...work, plan: done.plan }, entry, at);
    if (plan) return { ...done, plan };
  }
  return outcome;
}
