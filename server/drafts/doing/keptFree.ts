import { note } from '../../planner/days/stayEntries';
import type { Window } from '../../planner/guide/openHours';
import { entriesOf, withoutTable, type DayEntry } from '../../trips/hours/dayEntries';
import type { StoredDay } from '../../trips/trips';
import { mealOf } from '../hours/mealOf';
import { aroundHours } from '../hours/aroundHours';
import { withEntries, worthOf } from '../hours/fitting';
import { inSameOrder } from '../hours/inSameOrder';
import { gapElsewhere } from '../hours/gapElsewhere';
import { leastLeftOut } from '../hours/leastLeftOut';
import { canGo } from '../hours/whatStays';
import { atTable } from '../hours/newMeal';
import { visitsOf, type Outcome, type Plan, type Work } from '../plan';
import { onEachDay } from './eachDay';
import { hours } from './freeHours';
import { tablesChanged } from './tablesTold';

/** Who is with friends for all of that eats with them. */
const LUNCH = [750, 810] as const;
/** Who is done by then can have lunch afterwards, and keeps the sights. */
const LATE_LUNCH = 840;

const isWithin =
  ([from, to]: Window) =>
  (one: DayEntry) =>
    one.from !== null && one.from < to && one.to! > from;

/** A day isn't longer by hours for those that are free, where something has room on another one. */
const [LONGER, EVENING] = [60, 1110];

/** The day without one thing that has a free hour on another one. */
function withOneElsewhere(
  task: Work,
  entries: DayEntry[],
  place: (kept: DayEntry[]) => DayEntry[] | null,
): DayEntry[] | null {
  // The work is about this day alone.
  const anyDay = { ...task, kept: [] };
  const visits = entries
    .filter(canGo)
    .sort((one, other) => worthOf(one.stop!) - worthOf(other.stop!));
  for (const one of visits) {
    const kept =
      gapElsewhere(one, task.at!, anyDay) && place(entries.filter((other) => other !== one));
    if (kept) return kept;
  }
  return null;
}

/**
 * All of the day that the work is about that has room around hours without plans. Its meals are had before or
 * after them, and wherever one likes where the table is closed then.
 */
export function mostAround(
  task: Work,
  day: StoredDay,
  entries: DayEntry[],
  free: Window,
): DayEntry[] {
  const isInWay = isWithin(free);
  const isMeal = (one: DayEntry) => !!mealOf(one) && !one.stop?.booking && isInWay(one);
  const around = (all: DayEntry[]) => aroundHours(task, day, all, free);
  const anywhere = (one: DayEntry) =>
    one.meal && one.stop && isMeal(one) ? withoutTable(one, one.meal) : one;
  const fed = (all: DayEntry[]) => around(all) ?? around(all.map(anywhere));
  const [from, to] = free;
  const isEatenAfter = to === Infinity && from < LATE_LUNCH;
  const unfed = entries.filter((one) => !isMeal(one));
  const latest = Math.max(EVENING, LONGER + Math.max(0, ...entries.map((one) => one.to ?? 0)));
  const inTime = (all: DayEntry[]) => {
    const found = fed(all);
    return found?.every((one) => one.to === null || one.to <= latest) ? found : null;
  };
  const stuck = entries.filter((one) => isInWay(one) && one.stop && !mealOf(one) && !canGo(one));
  return (
    inTime(entries) ??
    (isEatenAfter ? around(unfed) : null) ??
    withOneElsewhere(task, entries, inTime) ??
    fed(entries) ??
    // Nobody gives up a sight for another lunch.
    (from <= LUNCH[0] && to >= LUNCH[1] ? around(unfed) : null) ??
    (isEatenAfter ? null : leastLeftOut(entries, fed)) ??
    leastLeftOut(unfed, around) ??
    // A day out of town that doesn't end before them
    (stuck.length
      ? mostAround(
          task,
          day,
          entries.filter((one) => !stuck.includes(one)),
          free,
        )
      : entries.filter((one) => !isInWay(one)))
  );
}

/** The day with these entries, and those who have lost their table at another one that is open then. */
export function seated(task: Work, day: StoredDay, entries: DayEntry[]): StoredDay {
  const hadTable = (one: DayEntry) =>
    one.is === 'meal' && entriesOf(day).some((old) => old.stop && old.meal === one.meal);
  return entries
    .filter(hadTable)
    .reduce((now, one) => atTable(task, now, one.meal!), withEntries(day, entries, task.telling));
}

/** What there is to know of the meals of changed days. */
export function mealsTold(task: Work, after: Plan): string[] {
  const off = after.days.flatMap((day, at) => {
    const isOff = (one: DayEntry) =>
      one.is === 'meal' && !entriesOf(day).some((now) => mealOf(now) === one.meal);
    const old = day === task.plan.days[at] ? [] : entriesOf(task.plan.days[at]!);
    return old.filter(isOff).map(() => task.words.say('meal_off', { day: at + 1 }));
  });
  return [...off, ...tablesChanged(task, after)];
}

/** "A nap from two to four", and "nothing after six" without an end */
export const freeBetween =
  (from: number, to = Infinity) =>
  (task: Work): Outcome => {
    const outcome = onEachDay(
      task,
      (day, at) => {
        const entries = entriesOf(day);
        return entries.some(isWithin([from, to]))
          ? seated(task, day, mostAround({ ...task, at }, day, entries, [from, to]))
          : null;
      },
      'nothing_changed',
    );
    return 'plan' in outcome ? { ...outcome, told: mealsTold(task, outcome.plan) } : outcome;
  };

/** The day with nothing between two hours that matter to nobody: only what has no room about them leaves it. */
function withPause(task: Work, day: StoredDay, free: Window): StoredDay {
  const entries = entriesOf(day);
  const isInWay = isWithin(free);
  if (!entries.some(isInWay)) return day;
  const pause = { ...note(), from: free[0], to: free[1] };
  const about = (left: DayEntry[]) =>
    inSameOrder(day, left, pause, task)?.filter((one) => one !== pause) ?? null;
  const left = leastLeftOut(entries, about) ?? entries.filter((one) => !isInWay(one));
  return withEntries(day, left, task.telling);
}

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
        const options = Array.from({ length: (latest - first) / STEP + 1 }, (_, at) => {
          const from = first + at * STEP;
          return withPause(task, day, [from, from + minutes]);
        });
        const best = options.sort((one, other) => visitsOf(other).length - visitsOf(one).length)[0];
        return !best || options.includes(day) ? null : best;
      },
      'nothing_changed',
    );
