import { mealIn } from '../../planner/days/mealTexts';
import { entryAt, type DayEntry } from '../../trips/hours/dayEntries';
import { windowsOf } from '../../trips/hours/fitDay';
import { frameIn } from '../../trips/hours/stopEntries';
import type { StoredDay } from '../../trips/trips';
import { entriesOf } from '../writeDay';
import { fit, withEntries } from './fitting';
import { inSameOrder } from './inSameOrder';
import type { Task } from './plan';

const WAY = 15;

/** The same at an hour that the traveller has set, so that it stays there. */
function setTo(entry: DayEntry, from: number): DayEntry {
  const to = from + (entry.to ?? entry.from!) - entry.from!;
  const { stop } = entry;
  const visit = { ...stop?.visit, from, to, is_written: true };
  return entryAt({ ...entry, stop: stop && { ...stop, visit } }, from, to);
}

/** The day with one entry at an hour, and all others about it; null when it is closed then or they have no room. */
export function withEntryAt(
  task: Task,
  day: StoredDay,
  old: DayEntry,
  from: number,
): StoredDay | null {
  const { telling } = task;
  const moved = setTo(old, from);
  const windows = windowsOf(old, frameIn(day.record.date, telling.month));
  if (!windows.some(([open, close]) => open <= from && moved.to! <= close)) return null;
  const others = entriesOf(day).filter(({ html }) => html !== old.html);
  const all = [...others, moved].sort((one, other) => (one.from ?? 0) - (other.from ?? 0));
  const isInWay = (one: DayEntry) =>
    one.from !== null && one.from < moved.to! + WAY && one.to! + WAY > from;
  if (!others.some(isInWay)) return withEntries(day, all, telling);
  // What was to come after lunch still does.
  const stays = (entry: DayEntry) => entry.from! > old.from!;
  const ways = [
    () => (mealIn(old.html) ? inSameOrder(day, others, moved, task, { stays }) : null),
    () => inSameOrder(day, others, moved, task),
    () => fit(day, others, telling, moved)?.entries,
    () => fit(day, all, telling)?.entries,
  ];
  for (const way of ways) {
    const entries = way();
    if (entries?.some((one) => one.from === from && one.stop === moved.stop))
      return withEntries(day, entries, telling);
  }
  return null;
}
