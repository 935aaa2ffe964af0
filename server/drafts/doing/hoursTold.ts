import { clockOf, windowFor, type Window } from '../../planner/guide/openHours';
import { entriesOf, isSame, isUnmoved, type DayEntry } from '../../trips/hours/dayEntries';
import { windowsOf } from '../../trips/hours/fitDay';
import { frameIn } from '../../trips/hours/stopEntries';
import { isSameDay } from '../draftDays';
import { whyNot } from '../hours/whyNot';
import { daysAt, type Outcome, type Plan, type Work } from '../plan';
import { tableOf, tablesChanged, tablesKept } from './tablesTold';

/**
 * A time of the clock, on several days or one, and perhaps the latest; or how much later than planned, if need be between
 * two hours; in minutes.
 */
export type HourAsked =
  { at: number; isEachDay?: boolean; isLatest?: boolean } | { by: number; within?: Window };

/** Nothing moves to before `now`. */
export function newHour({ from }: DayEntry, asked: HourAsked, now: number): number {
  if ('at' in asked) return asked.at;
  const [first, last] = asked.within ?? [0, Infinity];
  const wanted = Math.max(from! + asked.by, Math.ceil(now / 5) * 5);
  return asked.by < 0
    ? Math.min(from!, Math.max(first, wanted))
    : Math.max(from!, Math.min(last, wanted));
}

/** Where a table isn't open at the hour that was asked for, and one eats there at another one. */
export function tablesAbout(
  task: Work,
  after: Plan,
  isMeant: (entry: DayEntry) => boolean,
  asked: HourAsked,
): string[] {
  const kept: DayEntry[] = [];
  const moved = daysAt(task).flatMap((at) => {
    const day = task.plan.days[at]!;
    const frame = frameIn(day.record.date, task.telling.month);
    return entriesOf(day).flatMap((old) => {
      const now = entriesOf(after.days[at]!).find((one) => isSame(one, old));
      if (old.from === null || !now || !isMeant(old)) return [];
      const [hour, windows] = [newHour(old, asked, 0), windowsOf(old, frame)];
      if (now.from === hour) return [];
      if (windowFor(windows, hour, hour + old.to! - old.from))
        return old.meal && !isUnmoved(now, old)
          ? task.words.say('meal_nearly', { day: at + 1, time: clockOf(now.from!) })
          : [];
      if (isUnmoved(now, old)) kept.push(old);
      const open = !isUnmoved(now, old) && tableOf(old) && windowFor(windows, now.from!, now.to!);
      return open
        ? task.words.say('table_open_then', {
            place: old.stop!.name ?? '',
            hours: open.map(clockOf).join('–'),
            time: clockOf(now.from!),
          })
        : [];
    });
  });
  return [...moved, ...tablesKept(task, kept)];
}

/** The plan with meals at an hour that was asked for, and what has become of their tables. */
export function mealsMoved(
  task: Work,
  after: Plan,
  isMeant: (entry: DayEntry) => boolean,
  hour: number,
): Outcome {
  const { plan } = task;
  const all = daysAt(task);
  const [first] = all.flatMap((at) =>
    entriesOf(plan.days[at]!).flatMap((entry) => (isMeant(entry) ? { entry, at } : [])),
  );
  return first && all.every((on) => isSameDay(plan.days[on]!, after.days[on]!))
    ? whyNot(task, first.entry, first.at, hour)
    : {
        plan: after,
        told: [...tablesAbout(task, after, isMeant, { at: hour }), ...tablesChanged(task, after)],
      };
}
