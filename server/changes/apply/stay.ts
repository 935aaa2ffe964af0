/*
 * Changes how long the timed entries that match an order last, then arranges each of their days
 * anew; a day without room for that is refused.
 */
import { entriesOf, isSame, lasting } from '../../trips/day/dayEntries';
import type { Order } from '../order';
import { arrange, lengthOf } from './arrange';
import { foundFirst } from './found';
import { onEach, refuse, withDay, type Outcome, type Work } from './work';

/** Nobody goes anywhere for less. */
const LEAST = 15;

/** A visit or a meal that takes longer, or less time. */
export function stay(order: Extract<Order, { do: 'stay' }>, work: Work): Outcome {
  const { what, minutes, by = 0 } = order;
  const found = foundFirst(work.plan, what, order.days).filter(({ entry }) => entry.from !== null);
  if (!found.length) return refuse(work, 'which_stop');
  // One pass changes every match on a day, so a day found twice is done once.
  return onEach(work, [...new Set(found.map(({ at }) => at))], (next, at) => {
    const day = next.plan.days[at];
    const isMeant = (one: ReturnType<typeof entriesOf>[number]) =>
      found.some((each) => each.at === at && isSame(each.entry, one));
    // Given minutes win over a difference. An hour with `by` at -50 would be 10 minutes, and is
    // raised to 15.
    const entries = entriesOf(day).map((one) =>
      isMeant(one) ? lasting(one, Math.max(LEAST, minutes ?? lengthOf(one) + by)) : one,
    );
    const now = arrange(next, day, entries);
    return now
      ? { plan: withDay(next.plan, at, now) }
      : refuse(work, 'no_time_to_stay', { day: at + 1 });
  });
}
