import { note } from '../../planner/days/stayEntries';
import { entriesOf, type DayEntry } from '../../trips/hours/dayEntries';
import type { StoredDay } from '../../trips/trips';
import { arrange, mealOf } from '../hours/arrange';
import { limitsOf, withEntries } from '../hours/fitting';
import { inSameOrder } from '../hours/inSameOrder';
import { leastLeftOut } from '../hours/leastLeftOut';
import { visitsOf, type Outcome, type Work } from '../plan';
import { onEachDay } from './eachDay';
import { hours } from './freeHours';
import { withSight } from './moreOf';

/** "One more for Wednesday" */
export const oneMore = (task: Work): Outcome =>
  onEachDay(task, (day, _at, now) => withSight(now, day, () => true), 'nothing_fits', true);

/** The day with nothing between two hours: what has no room about them leaves it. */
function withPause(task: Work, day: StoredDay, from: number, to: number): StoredDay {
  const entries = entriesOf(day);
  const isInWay = (one: DayEntry) => one.from !== null && one.from < to && one.to! > from;
  const inWay = entries.filter(isInWay);
  if (!inWay.length) return day;
  const pause = { ...note(), from, to };
  const about = (left: DayEntry[]) =>
    inSameOrder(day, left, pause, task)?.filter((one) => one.from !== from || one.to !== to) ??
    null;
  const left = leastLeftOut(entries, about);
  return withEntries(day, left ?? entries.filter((one) => !isInWay(one)), task.telling);
}

/** "A nap from two to four" */
export const freeBetween =
  (from: number, to: number) =>
  (task: Work): Outcome =>
    onEachDay(
      task,
      (day) => {
        const changed = withPause(task, day, from, to);
        return changed === day ? null : changed;
      },
      'nothing_changed',
    );

export const EVENING = 1080;

/** Who is done by four has dinner all the same, and lunch who is done by noon. */
export const isMealAfter = (entry: DayEntry, end: number) =>
  !!mealOf(entry) && entry.from !== null && entry.from >= end && end < EVENING;

/** "Done by four": all that has room before, and dinner. */
export const doneBy =
  (end: number) =>
  (task: Work): Outcome =>
    onEachDay(
      task,
      (day) => {
        const entries = entriesOf(day);
        const meals = entries.filter((one) => isMealAfter(one, end));
        const others = entries.filter((one) => !meals.includes(one));
        if (others.every(({ to }) => to === null || to <= end)) return null;
        const limits = { ...limitsOf(day, task.telling), end };
        const isIn = ({ to }: DayEntry) => to === null || to <= end;
        const kept =
          leastLeftOut(others, (left) => arrange(day, left, [], task, limits)) ??
          others.filter(isIn);
        return withEntries(day, [...kept, ...meals], task.telling);
      },
      'nothing_changed',
    );

const STEP = 30;

/** "Two hours for shopping in the afternoon": when they cost the least of the day. */
export const freeFor =
  (minutes: number, part: keyof typeof hours) =>
  (task: Work): Outcome =>
    onEachDay(
      task,
      (day) => {
        const [first, last] = hours[part];
        const latest = Math.max(first, last - minutes);
        const options = Array.from({ length: (latest - first) / STEP + 1 }, (_, at) =>
          withPause(task, day, first + at * STEP, first + at * STEP + minutes),
        );
        const best = options.sort((one, other) => visitsOf(other).length - visitsOf(one).length)[0];
        return !best || options.includes(day) ? null : best;
      },
      'nothing_changed',
    );
