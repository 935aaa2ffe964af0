import { mealAt } from '../../planner/days/chooseMeals';
import type { Meal } from '../../planner/days/dayTask.types';
import { note } from '../../planner/days/stayEntries';
import type { FoundPlace } from '../../planner/reading/ownPlan/ownPlan.types';
import { entriesOf, rowOf, type DayEntry } from '../../trips/hours/dayEntries';
import { knownPlace } from '../../trips/hours/stopEntries';
import type { StoredDay } from '../../trips/trips';
import { addPlace } from '../hours/addPlace';
import { arrange, mealOf } from '../hours/arrange';
import { limitsOf, withEntries, worthOf } from '../hours/fitting';
import { inSameOrder } from '../hours/inSameOrder';
import { without } from '../hours/squeeze';
import { noRoom } from '../hours/whyNot';
import { visitsOf, type Outcome, type Work } from '../plan';
import { sightOf } from '../sightOf';
import { onEachDay } from './eachDay';
import { hours } from './freeHours';
import { withSight } from './moreOf';

const isVisit = (entry: DayEntry): boolean => {
  const sight = sightOf(entry);
  return sight ? !mealAt(sight) : !!entry.stop && knownPlace(entry.stop)?.type !== 'restaurant';
};

/** "Only one sight on the first day": the best known one stays. */
export const oneSight = (task: Work): Outcome =>
  onEachDay(
    task,
    (day) => {
      const entries = entriesOf(day);
      const [, ...gone] = entries
        .filter(isVisit)
        .sort((one, other) => worthOf(other.stop!) - worthOf(one.stop!));
      return gone.length ? withEntries(day, without(entries, gone), task.telling) : null;
    },
    'nothing_changed',
  );

/** "Only the palace on Friday": meals stay. */
export const onlySight =
  ({ place }: FoundPlace) =>
  (task: Work): Outcome =>
    onEachDay(
      task,
      (day) => {
        const entries = entriesOf(day);
        const gone = entries.filter(
          (one) => isVisit(one) && !one.stop!.booking && one.stop!.stop_key !== `d:${place.id}`,
        );
        return gone.length ? withEntries(day, without(entries, gone), task.telling) : null;
      },
      'nothing_changed',
    );

/** "Just dinner on the first day" */
export const onlyMeal =
  (meal: Meal) =>
  (task: Work): Outcome =>
    onEachDay(
      task,
      (day) => {
        const entries = entriesOf(day);
        const left = entries.filter(
          (one) => one.from === null || one.stop?.booking || one.meal === meal,
        );
        const isThere = left.some((one) => one.meal === meal);
        return isThere && left.length < entries.length
          ? withEntries(day, left, task.telling)
          : null;
      },
      'nothing_changed',
    );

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
    inSameOrder(day, left, pause, task)?.filter((one) => one.from !== from || one.to !== to);
  const visits = inWay.filter(isVisit).sort((a, b) => worthOf(a.stop!) - worthOf(b.stop!));
  const left = [[], ...visits.map((one) => [one]), visits]
    .map((gone) => about(entries.filter((one) => !gone.includes(one))))
    .find(Boolean);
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

/** Who is done by then has dinner all the same. */
export const EVENING = 1080;

/** "Done by four": all that has room before, and dinner. */
export const doneBy =
  (end: number) =>
  (task: Work): Outcome =>
    onEachDay(
      task,
      (day) => {
        const entries = entriesOf(day);
        const isAfter = (one: DayEntry) => mealOf(one) === 'dinner' && one.from! >= end;
        const dinner = end < EVENING ? entries.filter(isAfter) : [];
        const others = entries.filter((one) => !dinner.includes(one));
        if (others.every(({ to }) => to === null || to <= end)) return null;
        const limits = { ...limitsOf(day, task.telling), end };
        const isIn = ({ to }: DayEntry) => to === null || to <= end;
        const kept =
          arrange(day, others, [], task, limits) ??
          // A visit that is too late costs nobody their dinner.
          arrange(
            day,
            others.filter((one) => isIn(one) || mealOf(one)),
            [],
            task,
            limits,
          ) ??
          others.filter(isIn);
        return withEntries(day, [...kept, ...dinner], task.telling);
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

/** "Add the gardens and take something out for them" */
export const withRoom =
  (found: FoundPlace, at: number) =>
  (task: Work): Outcome => {
    const day = task.plan.days[at]!;
    const least = entriesOf(day)
      .filter((entry) => isVisit(entry) && !entry.stop!.booking)
      .sort((one, other) => worthOf(one.stop!) - worthOf(other.stop!));
    for (const gone of least) {
      const left = entriesOf(day).filter(({ stop }) => !stop || rowOf(stop) !== rowOf(gone.stop!));
      const days = task.plan.days.with(at, withEntries(day, left, task.telling));
      const added = addPlace({ ...task, at, plan: { ...task.plan, days } }, found);
      if ('plan' in added) return added;
    }
    return noRoom(task, found.place.name, at);
  };
