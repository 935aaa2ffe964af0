import { entriesOf, rowOf } from '../../../trips/hours/dayEntries';
import { withEntries, worthOf } from '../../hours/fitting';
import { gapElsewhere, gapOn } from '../../hours/gapElsewhere';
import { canGo } from '../../hours/whatStays';
import { visitsOf, type Plan, type Work } from '../../plan';
import type { Order } from '../order';

/** Whether an order is about some hours only: nobody has said that what stood there isn't wanted. */
const isAboutHours = (order: Order) =>
  order.do === 'day' ||
  (order.do === 'free' && (order.from !== undefined || order.to !== undefined));

/** Who has the afternoon off has a full morning, and other days as they were. */
const isAboutPart = (order: Order) => order.do === 'free' && !!(order.part || order.after);

/**
 * The plan with what has left it for hours that are kept free in a free hour of its day, or of another one in
 * that town: nothing else moves for it.
 */
export function withRest(order: Order, before: Plan, work: Work): Plan {
  const isPart = isAboutPart(order);
  if (!isPart && !isAboutHours(order)) return work.plan;
  const left = work.plan.days.flatMap(visitsOf).map(rowOf);
  const gone = before.days.flatMap((day, from) =>
    entriesOf(day)
      .filter((one) => canGo(one) && one.from !== null && !left.includes(rowOf(one.stop!)))
      .map((entry) => ({ entry, from })),
  );
  const firstOn = (at: number) =>
    Math.min(...gone.flatMap(({ entry, from }) => (from === at ? entry.from! : [])));
  return gone
    .sort((one, other) => worthOf(other.entry.stop!) - worthOf(one.entry.stop!))
    .reduce((plan, { entry, from }) => {
      const now = { ...work, plan };
      const found = isPart
        ? gapOn(entry, from, now, [0, firstOn(from) - 1])
        : (gapOn(entry, from, now) ?? gapElsewhere(entry, from, now));
      if (!found) return plan;
      const day = withEntries(plan.days[found.at]!, found.entries, work.telling);
      return { ...plan, days: plan.days.with(found.at, day) };
    }, work.plan);
}
