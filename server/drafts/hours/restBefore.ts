import type { DayEntry } from '../../trips/hours/dayEntries';
import { timed } from './dayItems';
import { mealOf } from './mealOf';

/** So long nobody minds to have no plans before dinner, and how long there are none. */
export const REST = 180;
export function waitForDinner(entries: DayEntry[]): number {
  const all = timed(entries);
  const at = all.findIndex((one) => mealOf(one) === 'dinner');
  return at > 0 ? all[at]!.from! - all[at - 1]!.to! : 0;
}
