import { goodOrder } from './goodOrder';
import type { DayFit, DayItem, DayLimits, Found } from './schedule.types';
import { mergedLines } from './scheduleLines';
import { bestOrder } from './scheduleOrder';
import { inTurn, openDay, type OpenDay } from './scheduleVisits';

/** Of more items not even a good part of all orders would be tried. */
const MOST_TRIED = 12;

function isTooMuch({ items, latest, start, end }: OpenDay): boolean {
  const minutes = items.reduce((sum, item) => sum + (item.least ?? item.minutes), 0);
  return start + minutes > end || latest.some((time) => time < start);
}

function orderOf(day: OpenDay): Found | null {
  if (isTooMuch(day)) return null;
  if (day.items.some(({ line }) => line !== undefined)) return mergedLines(day);
  if (day.items.length > MOST_TRIED) return goodOrder(day);
  const { found, isSure } = bestOrder(day);
  return isSure ? found : goodOrder(day);
}

/**
 * All items at times at which one can be there, in the order that costs least: a new day has short
 * ways, meals at their hours and good light, and one that was there before stays as it was. Of many
 * items it is a good order. Null: none was found.
 */
export function schedule<T>(items: DayItem<T>[], limits: DayLimits): DayFit<T> | null {
  const found = orderOf(openDay(items, limits));
  if (!found) return null;
  const timed = inTurn(found.last).map(({ index, from, to, meal }) => ({
    ...items[index],
    from,
    to,
    ...(items[index].sittings && { meal }),
  }));
  return { items: timed, cost: found.cost };
}
