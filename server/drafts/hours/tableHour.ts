import type { Window } from '../../planner/guide/openHours';
import type { DayEntry } from '../../trips/hours/dayEntries';

/** So much sooner or later than asked for one rather eats than turns the day round. */
export const NEARLY = 30;

/** And so much on one of several days that shall have it then: not one of them loses its table for that. */
export const EACH_DAY = 90;

/** When a meal begins that is wanted at an hour: just before or after it, where its own table is closed then. */
export function tableHour(
  { from, to, stop }: DayEntry,
  windows: Window[],
  hour: number,
  most = NEARLY,
): number {
  const length = to! - from!;
  const [nearest] = windows
    .filter(([open, close]) => !!stop && close - open >= length)
    .map(([open, close]) => Math.min(Math.max(hour, open), close - length))
    .sort((one, other) => Math.abs(one - hour) - Math.abs(other - hour));
  return nearest !== undefined && Math.abs(nearest - hour) <= most ? nearest : hour;
}
