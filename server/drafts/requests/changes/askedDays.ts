import { mealAt } from '../../../planner/days/chooseMeals';
import type { Meal } from '../../../planner/days/dayTask.types';
import type { FoundPlace } from '../../../planner/reading/ownPlan/ownPlan.types';
import { entriesOf, rowOf, type DayEntry } from '../../../trips/hours/dayEntries';
import { knownPlace } from '../../../trips/hours/stopEntries';
import type { StoredDay } from '../../../trips/trips';
import { addPlace } from '../hours/addPlace';
import { eachDay } from '../words/eachDay';
import { arrange, mealOf } from '../hours/arrange';
import { limitsOf, withEntries, worthOf } from '../hours/fitting';
import { hours } from './freeHours';
import { inSameOrder } from '../hours/inSameOrder';
import { withSight } from './moreOf';
import { visitsOf, type Change, type Task } from '../plan';
import { sightOf } from '../words/sightsMeant';
import { without } from '../hours/squeeze';
import { noRoom } from '../hours/whyNot';
import { note } from '../../../planner/days/stayEntries';

const isVisit = (entry: DayEntry): boolean => {
  const sight = sightOf(entry);
  return sight ? !mealAt(sight) : !!entry.stop && knownPlace(entry.stop)?.type !== 'restaurant';
};

/** "Only one sight on the first day": the best known one stays. */
export const oneSight: Change = (task) =>
  eachDay(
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
  ({ place }: FoundPlace): Change =>
  (task) =>
    eachDay(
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
  (meal: Meal): Change =>
  (task) =>
    eachDay(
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
export const oneMore: Change = (task) =>
  eachDay(task, (day, _at, now) => withSight(now, day, () => true), 'nothing_fits');

/** The day with nothing between two hours: what has no room about them leaves it. */
function withPause(task: Task, day: StoredDay, from: number, to: number): StoredDay {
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
  (from: number, to: number): Change =>
  (task) =>
    eachDay(
      task,
      (day) => {
        const changed = withPause(task, day, from, to);
        return changed === day ? null : changed;
      },
      'nothing_changed',
    );

/** "Done by four": all that has room before, and dinner. */
export const doneBy =
  (end: number): Change =>
  (task) =>
    eachDay(
      task,
      (day) => {
        const entries = entriesOf(day);
        const dinner = entries.filter((one) => mealOf(one) === 'dinner' && one.from! >= end);
        const others = entries.filter((one) => !dinner.includes(one));
        if (others.every(({ to }) => to === null || to <= end)) return null;
        const limits = { ...limitsOf(day, task.telling), end };
        const all = arrange(day, others, [], task, limits);
        const kept = all ?? others.filter(({ to }) => to === null || to <= end);
        return withEntries(day, [...kept, ...dinner], task.telling);
      },
      'nothing_changed',
    );

const STEP = 30;

/** "Two hours for shopping in the afternoon": when they cost the least of the day. */
export const freeFor =
  (minutes: number, part: keyof typeof hours): Change =>
  (task) =>
    eachDay(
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
  (found: FoundPlace, at: number): Change =>
  (task) => {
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
