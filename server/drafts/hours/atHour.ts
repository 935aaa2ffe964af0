import { windowFor } from '../../planner/guide/openHours';
import { entriesOf, isSame, type DayEntry } from '../../trips/hours/dayEntries';
import { windowsOf } from '../../trips/hours/fitDay';
import { frameIn } from '../../trips/hours/stopEntries';
import type { StoredDay } from '../../trips/trips';
import { aboutMeal } from './aboutMeal';
import { arrange } from './arrange';
import { setTo } from './whatStays';
import { landsFirst } from '../../trips/stops/dayEnds';
import { limitsOf, withEntries } from './fitting';
import { inSameOrder } from './inSameOrder';
import { onNamedDay } from './longerDay';
import { isJourney, type Work } from '../plan';

const WAY = 15;

/** Who names an early hour is up by then, if they are in town. */
export const isInTown = (day: StoredDay) =>
  !day.record.needs_arrival_flight && !isJourney(day) && !landsFirst(day.record);

/** The day with one entry at an hour, and all others about it; null when it is closed then or they have no room. */
export function withEntryAt(
  task: Work,
  day: StoredDay,
  old: DayEntry,
  from: number,
): StoredDay | null {
  const { telling } = task;
  const moved = setTo(old, from);
  const windows = windowsOf(old, frameIn(day.record.date, telling.month));
  const isOpen = windowFor(windows, from, moved.to!);
  const others = entriesOf(day).filter((one) => !isSame(one, old));
  const all = [...others, moved].sort((one, other) => (one.from ?? 0) - (other.from ?? 0));
  const isInWay = (one: DayEntry) =>
    one.from !== null && one.from < moved.to! + WAY && one.to! + WAY > from;
  // Nobody is in town before the train.
  const isThere = !isJourney(day) || from >= limitsOf(day, telling).start;
  if (isOpen && isThere && !others.some(isInWay)) return withEntries(day, all, telling);
  // What was to come after lunch still does.
  const stays = (entry: DayEntry) => entry.from! > old.from!;
  const entries = onNamedDay(day, task, (usual) => {
    const start = isInTown(day) ? Math.min(usual.start, from) : usual.start;
    const limits = { ...usual, start };
    return (
      (isOpen && old.meal && aboutMeal(day, others, moved, old, task)) ||
      (isOpen && old.meal && inSameOrder(day, others, moved, task, { stays, limits })) ||
      (isOpen && inSameOrder(day, others, moved, task, { limits })) ||
      arrange(day, others, [{ entry: moved, begins: [from, from] }], task, limits)
    );
  });
  return entries && withEntries(day, entries, telling);
}
