import { sleptIn } from '../../planner/days/planDays';
import { entriesOf, isSame, type DayEntry } from '../../trips/hours/dayEntries';
import type { StoredDay } from '../../trips/trips';
import { aroundHours, overBy } from '../hours/aroundHours';
import { firstHour, tables } from '../hours/dayItems';
import { limitsOf, withEntries, type Limits } from '../hours/fitting';
import { leavesTownAt, withLaterTrain } from '../hours/laterTrain';
import { losesTrip } from '../hours/squeeze';
import type { Outcome, Work } from '../plan';
import { onEachDay } from './eachDay';
import { isInTime, mostAround, seated } from './keptFree';
import { tablesChanged } from './tablesTold';

const laterBy = [90, 60, 45, 30];

const LUNCH = 780;

/** Who begins at one has had lunch, unless a table is waiting; and by three they have had it anyway. */
const hungryAt = (day: StoredDay, { start }: Limits) =>
  entriesOf(day).filter(
    ({ is, meal, from, stop }) =>
      meal !== 'lunch' ||
      from! >= start ||
      !!stop?.booking ||
      start < (is === 'meal' ? LUNCH : tables.lunch[1]),
  );

/** Who begins later has dinner later, and not in the night. */
const BEDTIME = 1320;
const isOverInTime = (kept: DayEntry[], before: DayEntry[]) =>
  isInTime(kept, before, Math.max(BEDTIME, overBy(before)));

const begun = (task: Work, day: StoredDay, entries: DayEntry[], { start }: Limits) =>
  aroundHours(task, day, entries, [0, start]);

/** A day that begins at an hour, and when its visits can. By an hour after the first of them, one has arrived. */
function startingAt(day: StoredDay, start: number, arrives: number) {
  const leaves = leavesTownAt(day);
  if (leaves === null) return { day, from: start };
  return start < arrives
    ? withLaterTrain(day, start)
    : { day: withLaterTrain(day, leaves + start - arrives).day, from: start };
}

/** Days that begin at an hour, or else later than planned; a train to another town is taken later as well. */
export function beginLater(task: Work, asked: number | null): Outcome {
  let isLateAlready = true;
  const outcome = onEachDay(
    task,
    (whole, at) => {
      const first = firstHour(entriesOf(whole));
      const leaves = leavesTownAt(whole);
      const begins = Math.min(first, leaves ?? first);
      // So much later as the day has room for, where no hour is said.
      const later = laterBy.map((by) => begins + by);
      const starts =
        asked === null
          ? [...new Set([...later.map((from) => Math.max(from, sleptIn)), ...later])]
          : [asked];
      if (!Number.isFinite(first) || starts[0]! <= begins) return null;
      isLateAlready = false;
      const late = starts.map((start) => {
        const { day, from } = startingAt(whole, start, asked === null ? Infinity : first);
        return { day, limits: { ...limitsOf(day, task.telling), start: from } };
      });
      for (const { day, limits } of late) {
        const hungry = hungryAt(day, limits);
        const kept = begun(task, day, hungry, limits);
        if (kept && (asked === null || isOverInTime(kept, hungry)))
          return withEntries(day, kept, task.telling);
      }
      const { day, limits } = late[0]!;
      const hungry = hungryAt(day, limits);
      const kept = mostAround({ ...task, at }, day, hungry, [0, limits.start]);
      const left = hungry.filter((one) => !kept.some((now) => isSame(now, one)));
      return kept.some(({ stop }) => stop) && !losesTrip(left) ? seated(task, day, kept) : null;
    },
    'nothing_fits',
  );
  if ('plan' in outcome) return { ...outcome, told: tablesChanged(task, outcome.plan) };
  return isLateAlready ? { refused: task.words.say('nothing_changed', {}) } : outcome;
}
