import { sleptIn } from '../../planner/days/planDays';
import { entriesOf, type DayEntry } from '../../trips/hours/dayEntries';
import type { StoredDay } from '../../trips/trips';
import { arrange } from '../hours/arrange';
import { limitsOf, withEntries, type Limits } from '../hours/fitting';
import { inSameOrder } from '../hours/inSameOrder';
import { leastLeftOut } from '../hours/leastLeftOut';
import { leavesTownAt, withLaterTrain } from '../hours/laterTrain';
import { losesTrip, squeeze } from '../hours/squeeze';
import type { Outcome, Work } from '../plan';
import { onEachDay } from './eachDay';

const laterBy = [90, 60, 45, 30];

const LUNCH = 780;

const begun = (task: Work, day: StoredDay, entries: DayEntry[], limits: Limits) =>
  inSameOrder(day, entries, null, task, { earliest: limits.start }) ??
  arrange(day, entries, [], task, limits);

/** Days that begin at an hour, or else later than planned; a train to another town is taken later as well. */
export function beginLater(task: Work, asked: number | null): Outcome {
  let isLateAlready = true;
  const outcome = onEachDay(
    task,
    (whole) => {
      const first = Math.min(...entriesOf(whole).flatMap(({ from }) => from ?? []));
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
        const { day, from } =
          leaves === null ? { day: whole, from: start } : withLaterTrain(whole, start);
        return { day, limits: { ...limitsOf(day, task.telling), start: from } };
      });
      for (const { day, limits } of late) {
        const kept = begun(task, day, entriesOf(day), limits);
        if (kept) return withEntries(day, kept, task.telling);
      }
      const { day, limits } = late[0]!;
      // Who begins at one has had lunch, unless a table is waiting.
      const isEaten = ({ is, meal, from }: DayEntry) =>
        is === 'meal' && meal === 'lunch' && from! < limits.start && limits.start >= LUNCH;
      const hungry = entriesOf(day).filter((entry) => !isEaten(entry));
      const most = leastLeftOut(hungry, (left) => begun(task, day, left, limits));
      if (most) return withEntries(day, most, task.telling);
      const { entries, left } = squeeze(day, entriesOf(day), task.telling, limits);
      return entries.some(({ stop }) => stop) && !losesTrip(left)
        ? withEntries(day, entries, task.telling)
        : null;
    },
    'nothing_fits',
  );
  return 'refused' in outcome && isLateAlready
    ? { refused: task.words.say('nothing_changed', {}) }
    : outcome;
}
