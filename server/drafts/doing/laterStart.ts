import { sleptIn } from '../../planner/days/planDays';
import { entriesOf } from '../../trips/hours/dayEntries';
import { arrange } from '../hours/arrange';
import { limitsOf, withEntries } from '../hours/fitting';
import { inSameOrder } from '../hours/inSameOrder';
import { leavesTownAt, withLaterTrain } from '../hours/laterTrain';
import { losesTrip, squeeze } from '../hours/squeeze';
import type { Outcome, Work } from '../plan';
import { onEachDay } from './eachDay';

const laterBy = [90, 60, 45, 30];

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
      const starts = asked === null ? laterBy.map((by) => Math.max(begins + by, sleptIn)) : [asked];
      if (!Number.isFinite(first) || starts[0]! <= begins) return null;
      isLateAlready = false;
      const late = starts.map((start) => {
        const { day, from } =
          leaves === null ? { day: whole, from: start } : withLaterTrain(whole, start);
        return { day, limits: { ...limitsOf(day, task.telling), start: from } };
      });
      for (const { day, limits } of late) {
        const entries = entriesOf(day);
        const kept =
          inSameOrder(day, entries, null, task, { earliest: limits.start }) ??
          arrange(day, entries, [], task, limits);
        if (kept) return withEntries(day, kept, task.telling);
      }
      const { day, limits } = late[0]!;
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
