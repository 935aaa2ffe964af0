import type { Window } from '../../planner/guide/openHours';
import type { DayEntry } from '../../trips/hours/dayEntries';

/** So much sooner or later than asked for one rather eats than goes elsewhere, or turns the day round. */
export const NEARLY = 30;

/** When a meal begins that is wanted at an hour: just before or after it, where its own table is closed then. */
export function tableHour({ from, to, stop }: DayEntry, windows: Window[], hour: number): number {
  const length = to! - from!;
  const [nearest] = windows
    .filter(([open, close]) => !!stop && close - open >= length)
    .map(([open, close]) => Math.min(Math.max(hour, open), close - length))
    .sort((one, other) => Math.abs(one - hour) - Math.abs(other - hour));
  return nearest !== undefined && Math.abs(nearest - hour) <= NEARLY ? nearest : hour;
}
