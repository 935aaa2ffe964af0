import type { TripStop } from '../../../src/records/trip';
import type { Meal } from '../../planner/days/dayTask.types';
import type { Entry, MealEntry } from '../../planner/days/entry.types';
import type { DayContent } from '../../planner/days/plan.types';
import { inPlace } from '../../planner/days/stayEntries';
import { leavingAt, minutesBetween } from '../../planner/guide/distance';
import { placeById } from '../../planner/guide/places';
import { ownBed } from '../stops/dayEnds';
import type { StoredDay } from '../trips';
import { dayPlaceOf, spotOf } from './stopEntries';

/** What a traveller does on a day, or has to know of it. */
export type DayEntry = Entry<TripStop>;

/** Of a stop that has only a beginning. */
const VISIT = 60;

export const rowOf = (stop: TripStop) => stop.trip_day_destination_id ?? 0;

export const isSameRow = (one: TripStop, other: TripStop) =>
  rowOf(one) === rowOf(other) && one.stop_key === other.stop_key;

/** The same stop or meal, at whatever hour. */
export function isSame(one: DayEntry, other: DayEntry): boolean {
  if (one.stop && other.stop) return isSameRow(one.stop, other.stop);
  return one === other || (one.is === 'meal' && other.is === 'meal' && one.meal === other.meal);
}

/** The same at the same hour. */
export const isUnmoved = (one: DayEntry, other: DayEntry): boolean =>
  isSame(one, other) && one.from === other.from && one.to === other.to && one.meal === other.meal;

const isTimed = ({ is }: DayEntry) => is === 'stop' || is === 'meal';

/** Whether two days have the same stops and meals at the same hours. */
export function areUnmoved(before: DayEntry[], after: DayEntry[]): boolean {
  const [old, now] = [before.filter(isTimed), after.filter(isTimed)];
  return old.length === now.length && old.every((entry, at) => isUnmoved(entry, now[at]));
}

/** Whether the traveller has said how long something takes. */
export const keepsLength = (entry: DayEntry): boolean =>
  !!(entry.is === 'meal' ? entry.keepsLength : entry.stop?.visit?.keeps_length);

/** The same for so many minutes, as the traveller has said. */
export function lasting(entry: DayEntry, minutes: number): DayEntry {
  const from = entry.from!;
  const to = from + minutes;
  if (entry.is === 'meal') return { ...entry, to, wanted: undefined, keepsLength: true };
  if (entry.is !== 'stop') return entry;
  const visit = { ...entry.stop.visit, from, to, keeps_length: true };
  return { ...entry, to, wanted: undefined, stop: { ...entry.stop, visit } };
}

/** A meal wherever one likes, in place of one that has a table. */
export const withoutTable = (entry: DayEntry, meal: Meal): MealEntry => ({
  is: 'meal',
  meal,
  from: entry.from,
  to: entry.to,
  ...(keepsLength(entry) && { keepsLength: true }),
});

/** What the day tells of, in its order. */
export function toldOn({ record, content }: Pick<StoredDay, 'record' | 'content'>): DayEntry[] {
  const stops = new Map((record.destinations ?? []).map((stop) => [rowOf(stop), stop]));
  return content.entries.flatMap((entry): DayEntry | [] => {
    if (entry.is !== 'stop') return entry;
    const stop = stops.get(entry.stop);
    return stop ? { ...entry, stop } : [];
  });
}

/** The same with an entry for each stop of which the day tells nothing. */
export function entriesOf(day: Pick<StoredDay, 'record' | 'content'>): DayEntry[] {
  const bed = ownBed(day.record);
  const stops = (day.record.destinations ?? []).filter((stop) => stop !== bed && dayPlaceOf(stop));
  const entries = toldOn(day).filter(({ stop }) => !stop || stops.includes(stop));
  for (const [index, stop] of stops.entries()) {
    if (entries.some((entry) => entry.stop === stop)) continue;
    const before = entries.findLastIndex((entry) => entry.stop && entry.stop === stops[index - 1]);
    const entry: DayEntry = { is: 'stop', stop, from: null, to: null };
    entries.splice(before < 0 ? entries.length : before + 1, 0, entry);
  }
  return entries;
}

/** The content of a day with each stop as the row that it has there. */
export const inRows = <Stop>(
  content: DayContent<Stop>,
  row: (stop: Stop) => number,
): DayContent<number> => ({
  ...content,
  entries: content.entries.map((entry) =>
    entry.is === 'stop' ? { ...entry, stop: row(entry.stop) } : entry,
  ),
});

/** The day with other entries. */
export const withContent = (day: StoredDay, entries: DayEntry[]): StoredDay => ({
  ...day,
  content: inRows({ ...day.content, entries: inPlace(entries) }, rowOf),
});

/** The way out of town to a stop or a meal, or back from there to it. */
function wayOut(entry: DayEntry, before: DayEntry): number | null {
  for (const { stop } of [entry, before]) {
    const out = placeById(Number(stop?.id));
    // Whoever drives has a way of their own.
    if (out?.type === 'day_trip') return stop?.visit?.way ?? out.place.travel_minutes;
  }
  return null;
}

/** When one sets out for a stop; null for the first of the day. */
function leaveFor(entries: DayEntry[], entry: DayEntry): number | null {
  const earlier = entries
    .slice(0, entries.indexOf(entry))
    .filter((one) => one.from !== null && one.to !== null && one.to <= entry.from!);
  const before = earlier.findLast(({ stop }) => stop);
  if (!before) return null;
  const [start, end] = [spotOf(before.stop), spotOf(entry.stop)];
  const way = wayOut(entry, before) ?? (start && end ? minutesBetween(start, end) : 0);
  return leavingAt(entry.from!, way, earlier.at(-1)!.to!);
}

/** The stops with the hours of their entries, so that the phone rings by the same ones. */
export const withVisits = (stops: TripStop[], entries: DayEntry[]): TripStop[] =>
  stops.map((stop) => {
    const entry = entries.find((one) => one.stop === stop);
    if (!entry) return stop;
    const { from, to } = entry;
    const { visit: before, ...timeless } = stop;
    if (from === null) return timeless;
    const { is_written, leave: _left, ...known } = before ?? {};
    const isKept = is_written && before?.from === from;
    const leave = leaveFor(entries, entry);
    return {
      ...stop,
      visit: {
        ...known,
        from,
        to: to ?? from + VISIT,
        ...(isKept && { is_written }),
        ...(leave !== null && { leave }),
      },
    };
  });

/** The same where nobody can say when. */
export const untimed = <E extends DayEntry>(entry: E): E => ({ ...entry, from: null, to: null });

/** The same at another time, which nobody has set. */
export const entryAt = <E extends DayEntry>(entry: E, from: number, to: number): E => ({
  ...entry,
  from,
  to,
  ...(entry.is === 'meal' && entry.isSet && from !== entry.from && { isSet: false }),
});
