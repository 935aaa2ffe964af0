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

export const EVENING = 1080;

const NOON = 720;
/** Who is done by then can have lunch afterwards, and keeps the sights. */
const LATE_LUNCH = 840;
const FIRST_LUNCH = 690;

/** Who is done by four has dinner all the same, and lunch who is done by noon. */
export const isMealAfter = (entry: DayEntry, end: number) =>
  !!mealOf(entry) &&
  entry.from !== null &&
  entry.from >= end &&
  end < (mealOf(entry) === 'lunch' ? NOON + 1 : EVENING);

/** All that has room until the end of a day, with an earlier lunch, or with none where it costs a sight. */
function endingBy(task: Work, day: StoredDay, entries: DayEntry[], end: number) {
  const limits = { ...limitsOf(day, task.telling), end };
  const lunch = entries.find((one) => one.meal === 'lunch' && one.to! > end && !one.stop?.booking);
  if (!lunch) return leastLeftOut(entries, (left) => arrange(day, left, [], task, limits));
  const minutes = lunch.to! - lunch.from!;
  const free: DayEntry = { is: 'meal', meal: 'lunch', from: lunch.from, to: lunch.to };
  const others = entries.filter((one) => one !== lunch);
  const begins = [FIRST_LUNCH, end - minutes] as const;
  const fed = (left: DayEntry[]) =>
    begins[1] < begins[0]
      ? null
      : (arrange(day, left, [{ entry: lunch, begins }], task, limits) ??
        arrange(day, left, [{ entry: free, begins }], task, limits));
  return (
    fed(others) ??
    (end >= LATE_LUNCH ? leastLeftOut(others, fed) : null) ??
    leastLeftOut(others, (left) => arrange(day, left, [], task, limits))
  );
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
    const freeLunch = (day: StoredDay) =>
      entriesOf(day).some((one) => one.is === 'meal' && one.meal === 'lunch');
    const told = task.plan.days.flatMap((day, at) =>
      freeLunch(day) && !entriesOf(outcome.plan.days[at]!).some((one) => mealOf(one) === 'lunch')
        ? task.words.say('meal_off', { day: at + 1 })
        : [],
    );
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
