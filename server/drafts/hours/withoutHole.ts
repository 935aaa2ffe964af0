import { windowFor } from '../../planner/guide/openHours';
import { minutesBetween } from '../../planner/guide/distance';
import { isSame, entryAt, type DayEntry } from '../../trips/hours/dayEntries';
import { windowsOf } from '../../trips/hours/fitDay';
import { frameIn, spotOf } from '../../trips/hours/stopEntries';
import type { StoredDay } from '../../trips/trips';
import type { Work } from '../plan';
import { inSteps, timed } from './dayItems';
import { mealOf } from './mealOf';
import { isSet } from './whatStays';
import { without } from './squeeze';

/** So long nobody minds to wait between two visits, or for lunch. */
const [WAIT, HUNGRY] = [60, 120];
const STEP = 15;
const LATE = 630;

/** The visits from an entry on until the next meal, in one direction. */
function visitsFrom(all: DayEntry[], at: number, by: 1 | -1): DayEntry[] {
  const visits: DayEntry[] = [];
  for (let one = all[at]; one && !mealOf(one); one = all[(at += by)]) visits.push(one);
  return visits;
}

/**
 * The entries of a day without one of them, and without the hole that it leaves: visits after it come earlier,
 * so that the free time is before dinner, and those of a morning later.
 */
export function withoutHole(
  day: StoredDay,
  entries: DayEntry[],
  gone: DayEntry,
  { telling }: Pick<Work, 'telling'>,
): DayEntry[] {
  const left = without(entries, [gone]);
  const all = timed(left);
  const after = all.findIndex(({ from }) => from! >= (gone.from ?? Infinity));
  const [last, next] = [all[after - 1], all[after]];
  if (!last || !next || mealOf(next) === 'dinner') return left;
  const [here, there] = [last, next].map(({ stop }) => (stop ? spotOf(stop) : null));
  const way = here && there ? minutesBetween(here, there) : 0;
  const hole = next.from! - inSteps(last.to! + way);
  const isMorning = !!mealOf(next);
  // Who comes at noon doesn't wait for the first sight.
  if (isMorning && all[0]!.from! >= LATE) return left;
  const moved = isMorning ? visitsFrom(all, after - 1, -1) : visitsFrom(all, after, 1);
  if (hole < (isMorning ? HUNGRY : WAIT) || moved.some(isSet)) return left;
  const frame = frameIn(day.record.date, telling.month);
  for (let by = hole; by >= WAIT / 2; by -= STEP) {
    const shift = isMorning ? by : -by;
    const now = moved.map((one) => entryAt(one, one.from! + shift, one.to! + shift));
    const isOpen = (one: DayEntry) => !!windowFor(windowsOf(one, frame), one.from!, one.to!);
    if (now.every(isOpen)) return left.map((one) => now.find((other) => isSame(one, other)) ?? one);
  }
  return left;
}
