import type { Meal } from '../../planner/days/dayTask.types';
import { clockOf } from '../../planner/guide/openHours';
import { note } from '../../planner/days/stayEntries';
import { entriesOf, entryAt, type DayEntry } from '../../trips/hours/dayEntries';
import type { StoredDay } from '../../trips/trips';
import { arrange, inSteps, mealOf } from '../hours/arrange';
import { DINNER } from '../hours/askedHours';
import { limitsOf, withEntries, worthOf } from '../hours/fitting';
import { inSameOrder } from '../hours/inSameOrder';
import { canGo, leastLeftOut } from '../hours/leastLeftOut';
import { visitsOf, type Outcome, type Work } from '../plan';
import { onEachDay } from './eachDay';
import { hours } from './freeHours';

/** The day with nothing between two hours: what has no room about them leaves it. */
function withPause(
  task: Work,
  day: StoredDay,
  from: number,
  to: number,
  /** Stops change places for hours that are said, and for any two hours they needn't. */
  isSet = false,
): StoredDay {
  const entries = entriesOf(day);
  const isInWay = (one: DayEntry) => one.from !== null && one.from < to && one.to! > from;
  const inWay = entries.filter(isInWay);
  if (!inWay.length) return day;
  const pause = { ...note(), from, to };
  const about = (left: DayEntry[]) =>
    (
      inSameOrder(day, left, pause, task) ??
      (isSet ? arrange(day, left, [{ entry: pause, begins: [from, from] }], task) : null)
    )?.filter((one) => one.from !== from || one.to !== to) ?? null;
  const unfed = entries.filter((one) => !mealOf(one) || !isInWay(one));
  const left = leastLeftOut(entries, about) ?? (isSet ? leastLeftOut(unfed, about) : null);
  return withEntries(day, left ?? entries.filter((one) => !isInWay(one)), task.telling);
}

/** "A nap from two to four" */
export const freeBetween =
  (from: number, to: number) =>
  (task: Work): Outcome =>
    onEachDay(
      task,
      (day) => {
        const changed = withPause(task, day, from, to, true);
        return changed === day ? null : changed;
      },
      'nothing_changed',
    );

const NOON = 720;
/** So much of a visit is enough. */
const MOST_OF_IT = 0.8;
/** Who is done by then can have lunch afterwards, and keeps the sights. */
const LATE_LUNCH = 840;
const FIRST_LUNCH = 690;

/** Who is done by four has dinner all the same, and lunch who is done by noon. */
export const isMealAfter = (entry: DayEntry, end: number) =>
  !!mealOf(entry) &&
  entry.from !== null &&
  entry.from >= end &&
  end <= (mealOf(entry) === 'lunch' ? NOON : DINNER);

/** The day as it is until its end: a little earlier, or with a little less of its last visit. */
function muchAsItWas(task: Work, day: StoredDay, entries: DayEntry[], end: number) {
  const timed = entries.filter(({ from }) => from !== null);
  const earliest = Math.min(...timed.map(({ from }) => from!));
  const sooner = inSameOrder(day, entries, null, task, { earliest, latest: end });
  if (sooner) return sooner;
  const last = timed.filter(({ to }) => to! > end);
  const isMost = ({ from, to }: DayEntry) => end - from! >= MOST_OF_IT * (to! - from!);
  return last.every((one) => canGo(one) && isMost(one))
    ? entries.map((one) => (last.includes(one) ? entryAt(one, one.from!, end) : one))
    : null;
}

/** The ten places for which people come to a town. */
const FAMOUS = 90;

/** Only without what ends later and has no room before, unless that is famous and something else isn't. */
function withoutLate(
  task: Work,
  day: StoredDay,
  entries: DayEntry[],
  end: number,
): DayEntry[] | null {
  const isLate = ({ to }: DayEntry) => to !== null && to > end;
  const isFamous = ({ stop }: DayEntry) => worthOf(stop!) >= FAMOUS;
  const [late, others] = [entries.filter(isLate), entries.filter((one) => !isLate(one))];
  const isWorthIt = late.some(isFamous) && !others.filter(canGo).every(isFamous);
  if (!late.every(canGo) || !others.some(canGo) || isWorthIt) return null;
  const earliest = Math.min(...entries.flatMap(({ from }) => from ?? []));
  const shorter = (one: DayEntry) =>
    entryAt(one, one.from!, one.from! + inSteps(MOST_OF_IT * (one.to! - one.from!)));
  const withOne = (kept: DayEntry[], one: DayEntry) =>
    inSameOrder(day, [...kept, one], null, task, { earliest, latest: end });
  return late
    .sort((one, other) => worthOf(other.stop!) - worthOf(one.stop!))
    .reduce((kept, one) => withOne(kept, one) ?? withOne(kept, shorter(one)) ?? kept, others);
}

/** All that has room until the end of a day, with an earlier lunch, or with none where it costs a sight. */
function endingBy(task: Work, day: StoredDay, entries: DayEntry[], end: number) {
  const limits = { ...limitsOf(day, task.telling), end };
  const same =
    muchAsItWas(task, day, entries, end) ??
    arrange(day, entries, [], task, limits) ??
    withoutLate(task, day, entries, end);
  if (same) return same;
  const lunch = entries.find((one) => one.meal === 'lunch' && one.to! > end && !one.stop?.booking);
  const unfed = (left: DayEntry[]) => arrange(day, left, [], task, limits);
  if (!lunch) return leastLeftOut(entries, unfed);
  const { from, to } = lunch;
  const free: DayEntry = { is: 'meal', meal: 'lunch', from, to };
  const others = entries.filter((one) => one !== lunch);
  const begins = [FIRST_LUNCH, end - (to! - from!)] as const;
  const fed = (left: DayEntry[]) =>
    begins[1] < begins[0]
      ? null
      : (arrange(day, left, [{ entry: lunch, begins }], task, limits) ??
        arrange(day, left, [{ entry: free, begins }], task, limits));
  return (
    fed(others) ??
    (end >= LATE_LUNCH ? leastLeftOut(others, fed) : null) ??
    leastLeftOut(others, unfed)
  );
}

/** What is said of dinner where a day ends before it. */
export function dinnerAfter(
  { plan, words }: Pick<Work, 'plan' | 'words'>,
  at: number,
  end: number,
) {
  const isLeft = (one: DayEntry) => mealOf(one) === 'dinner' && isMealAfter(one, end);
  const dinner = entriesOf(plan.days[at]!).find(isLeft);
  return dinner ? [words.say('dinner_stays', { day: at + 1, time: clockOf(dinner.from!) })] : [];
}

/** "Done by four": all that has room before, and dinner. */
export const doneBy =
  (end: number) =>
  (task: Work): Outcome => {
    const outcome = onEachDay(
      task,
      (day) => {
        const entries = entriesOf(day);
        const isHome = !!day.record.needs_departure_flight;
        // Who flies home then eats on the way.
        const meals = entries.filter(
          (one) => isMealAfter(one, end) && !(isHome && mealOf(one) === 'lunch'),
        );
        const others = entries.filter((one) => !meals.includes(one));
        const isIn = ({ to }: DayEntry) => to === null || to <= end;
        if (others.every(isIn)) return null;
        const kept = endingBy(task, day, others, end) ?? others.filter(isIn);
        return withEntries(day, [...kept, ...meals], task.telling);
      },
      'nothing_changed',
    );
    if ('refused' in outcome) return outcome;
    const { plan } = outcome;
    const told = task.plan.days.flatMap((day, at) => {
      if (day === plan.days[at]) return [];
      const isHad = (meal: Meal) => entriesOf(plan.days[at]!).some((one) => mealOf(one) === meal);
      const isOff = (one: DayEntry) => one.is === 'meal' && !isHad(one.meal);
      const off = entriesOf(day).filter(isOff);
      return [
        ...off.map(() => task.words.say('meal_off', { day: at + 1 })),
        ...dinnerAfter({ ...task, plan }, at, end),
      ];
    });
    return { ...outcome, told };
  };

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
