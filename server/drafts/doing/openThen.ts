import { entriesOf, type DayEntry } from '../../trips/hours/dayEntries';
import type { StoredDay } from '../../trips/trips';
import { arrange } from '../hours/arrange';
import { withEntries, type Limits } from '../hours/fitting';
import { mealOf } from '../hours/mealOf';
import { isUsual, withTableFor } from '../hours/mealTables';
import { squeeze, without } from '../hours/squeeze';
import { isClosedOn } from '../hours/whyNot';
import type { Work } from '../plan';
import { isTable } from './tables';

/** Without the tables that are closed there, and without a dinner behind the end of the day. */
function withOpenTables(day: StoredDay, { telling }: Work, { end }: Limits): DayEntry[] {
  const entries = entriesOf(day);
  const isClosed = (entry: DayEntry) => isTable(entry) && isClosedOn(day, entry, telling);
  return without(entries, entries.filter(isClosed)).filter(
    (entry) => mealOf(entry) !== 'dinner' || entry.to! <= end || entry.stop?.booking,
  );
}

/** Another table for each that was closed. */
function withNewTables(task: Work, before: StoredDay, placed: StoredDay): StoredDay {
  const gone = entriesOf(before).filter(
    (entry) => isTable(entry) && isClosedOn(before, entry, task.telling),
  );
  return gone.reduce((day, { meal }) => {
    const free = entriesOf(day).find((entry) => entry.is === 'meal' && entry.meal === meal);
    return (free && withTableFor(task, day, free, isUsual)) ?? day;
  }, placed);
}

/** A day on another date, about as it was but for what is closed then, which is `left`. */
export function openThen(
  task: Work,
  day: StoredDay,
  hours: Limits,
): { day: StoredDay; left: DayEntry[] } {
  const { telling } = task;
  const fed = withOpenTables(day, task, hours);
  const shut = fed.filter((entry) => entry.stop && isClosedOn(day, entry, telling));
  const all = arrange(day, without(fed, shut), [], task, hours);
  if (all) return { day: withNewTables(task, day, withEntries(day, all, telling)), left: shut };
  const { entries, left } = squeeze(day, entriesOf(day), telling, hours);
  return { day: withEntries(day, entries, telling), left };
}
