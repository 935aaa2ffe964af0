/*
 * Schedules the items anew, then tries meals later, a quarter at a time up to their `was`, keeping
 * what lowers the whole cost.
 */
import { schedule } from '../../planner/days/schedule';
import type { DayItem, DayLimits, TimedItem } from '../../planner/days/schedule.types';
import type { DayEntry } from '../../trips/hours/dayEntries';
import { mealOf } from './mealOf';

const QUARTER = 15;

/** The same order with the meals nearer to their hours, where that costs the others less. */
export function withMealsInTime(
  items: TimedItem<DayEntry>[],
  limits: DayLimits,
): TimedItem<DayEntry>[] {
  const inOrder = (all: DayItem<DayEntry>[]) =>
    schedule(
      all.map((one) => ({ ...one, line: 0 })),
      limits,
    );
  let best = inOrder(items);
  if (!best) return items;
  // A meal at 720 with `was` 760 is tried at 735 and 750, never sooner than 720.
  for (const { what, was, from } of best.items.filter((one) => mealOf(one.what) && !!one.was))
    for (let hour = from + QUARTER; hour <= was!; hour += QUARTER) {
      // Starts from the best so far, so an hour won for one meal stays fixed while the next is
      // tried.
      const later = best.items.map((one) =>
        one.what === what ? { ...one, begins: [hour, hour] as const } : one,
      );
      const other = inOrder(later);
      if (other && other.cost < best.cost) best = other;
    }
  return best.items;
}
