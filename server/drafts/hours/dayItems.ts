import type { Meal } from '../../planner/days/dayTask.types';
import type { DayItem } from '../../planner/days/schedule.types';
import type { Window } from '../../planner/guide/openHours';
import { entryAt, type DayEntry } from '../../trips/hours/dayEntries';
import type { Telling } from '../../trips/hours/dayTitle';
import { windowsOf } from '../../trips/hours/fitDay';
import { frameIn, spotOf } from '../../trips/hours/stopEntries';
import type { StoredDay } from '../../trips/trips';
import { askedWindows } from './askedHours';
import { mealOf } from './mealOf';
import { isDayTrip, mayBeShorter } from './whatStays';

const STEP = 5;
export const ALL_DAY: Window = [0, 2880];

export const inSteps = (minutes: number) => Math.ceil(minutes / STEP) * STEP;

/** What has its hour, one after another. */
export const timed = (entries: DayEntry[]): DayEntry[] =>
  entries.filter(({ from }) => from !== null).sort((one, other) => one.from! - other.from!);

/** When the first of them begins; Infinity where none has its hour. */
export const firstHour = (entries: DayEntry[]): number =>
  Math.min(...entries.flatMap(({ from }) => from ?? []));

/** Nobody leaves a boat halfway, whenever its pier closes. */
const aboard = (windows: Window[], minutes: number) =>
  windows.map(([open, close]): Window => [open, close - STEP + minutes]);

/** A visit with so much of its time, where it may be shorter. */
export const cutTo = (share: number) => (one: DayEntry) =>
  one.from !== null && mayBeShorter(one)
    ? entryAt(one, one.from, one.from + inSteps(share * (one.to! - one.from)))
    : one;

/** So much of a visit is enough. */
const MOST_OF_IT = 0.8;

/** A visit as short as it may be for something else. */
export const shorter = cutTo(MOST_OF_IT);

/** When one can be somewhere on a day: while it is open, but for hours that the traveller wants otherwise. */
export function openOn(day: StoredDay, { month }: Pick<Telling, 'month'>) {
  const [hoursFor, frame] = [askedWindows(day), frameIn(day.record.date, month)];
  return (
    entry: DayEntry,
    /** Whether one goes aboard a boat then, as that is asked for. */
    boards = false,
  ): Window[] => {
    const open = windowsOf(entry, frame);
    const hours = boards ? aboard(open, entry.to! - entry.from!) : open;
    return hoursFor(entry, hours);
  };
}

/** An entry of a day to be scheduled, when one can be there. */
export const itemOf = (entry: DayEntry, windows: Window[]): DayItem<DayEntry> => ({
  what: entry,
  at: entry.stop ? spotOf(entry.stop) : null,
  // A train makes it shorter than the map tells.
  way: isDayTrip(entry) ? entry.stop!.visit?.way : undefined,
  minutes: entry.to! - entry.from!,
  windows,
});

/** An entry that was there before stays near its hour, and a meal most of all. */
export const aboutWhereItWas = (entry: DayEntry, begins: Readonly<Window>) => ({
  was: entry.from!,
  weight: mealOf(entry) ? 2 : 1,
  begins,
});

/** One that stays in its place between others, too. What doesn't move needn't be open. */
export const inLine = (
  entry: DayEntry,
  open: Window[],
  begins: Readonly<Window>,
): DayItem<DayEntry> => ({
  ...itemOf(
    entry,
    [...open, [entry.from!, entry.to!] satisfies Window].sort(([one], [other]) => one - other),
  ),
  line: 0,
  ...aboutWhereItWas(entry, begins),
});

/** The entry of an item at its hour. */
export const placed = ({ what, from, to }: { what: DayEntry; from: number; to: number }) =>
  from === what.from && to === what.to ? what : entryAt(what, from, to);

/** When people sit down to a meal of which nobody has said the hour. */
export const tables: Record<Meal, Readonly<Window>> = { lunch: [690, 870], dinner: [1110, 1290] };

/** When a meal may begin that shifts by so many minutes at most, and only to when people eat, or so much `later`. */
export function seatedAbout(from: number, meal: Meal, by: number, later = 0): Window {
  const [first, last] = tables[meal];
  return [
    Math.min(from, Math.max(first, from - by)),
    Math.max(from, Math.min(last + later, from + by)),
  ];
}

export const lengthOf = ({ from, to }: DayEntry) => (to ?? 0) - (from ?? 0);
