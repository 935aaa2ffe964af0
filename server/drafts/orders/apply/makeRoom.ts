import { entriesOf, type DayEntry } from '../../../trips/hours/dayEntries';
import { canGo } from '../../hours/leastLeftOut';
import { mostVisits, isSameTown, daysAt, type Outcome, type Plan, type Work } from '../../plan';
import { withEntries, worthOf } from '../../hours/fitting';
import { bestDayFor } from '../../hours/rehome';
import { withoutStop } from '../../doing/movePlace';
import type { Order } from '../order';
import { foundOn, type Found } from './found';

type Put = Extract<Order, { do: 'put' }>;

/** What could make room for an order on its day: nothing that it names, and no hour that is set. */
function inWay({ what, instead = [], days }: Put, plan: Plan): Found[] {
  const named = [...what, ...instead].flatMap((one) => foundOn(plan, one, null));
  const [at = named[0]?.at, ...more] = days ?? [];
  if (at === undefined || more.length) return [];
  return entriesOf(plan.days[at]!)
    .filter((one) => canGo(one) && !one.stop!.visit?.is_written)
    .filter((one) => !named.some(({ entry }) => entry.stop === one.stop))
    .sort((one, other) => worthOf(one.stop!) - worthOf(other.stop!))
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

/** An order for which its day has no room, with one of the other stops there on another day. */
export function withRoom(order: Order, work: Work, carry: (work: Work) => Outcome): Outcome {
  const outcome = carry(work);
  if ('plan' in outcome || order.do !== 'put') return outcome;
  for (const { entry, at } of inWay(order, work.plan)) {
    const days = withoutStop(work.plan, { stop: entry.stop!, at }, work);
    const done = carry({ ...work, plan: { ...work.plan, days } });
    const plan = 'plan' in done && onOtherDay({ ...work, plan: done.plan }, entry, at);
    if (plan) return { ...done, plan };
  }
  return outcome;
}
