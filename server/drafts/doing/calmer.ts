import { mealAt } from '../../planner/days/chooseMeals';
import { entriesOf, isSame, type DayEntry } from '../../trips/hours/dayEntries';
import { knownPlace } from '../../trips/hours/stopEntries';
import type { StoredDay } from '../../trips/trips';
import { fit, withEntries, worthOf } from '../hours/fitting';
import { without } from '../hours/squeeze';
import { daysAt, type Work } from '../plan';
import { onEachDay } from './eachDay';

/** A visit that isn't a meal, as one in a food hall is. */
function isSight({ stop }: DayEntry): boolean {
  const found = stop && knownPlace(stop);
  if (found?.type === 'sight') return !mealAt(found.place);
  return !!stop && found?.type !== 'restaurant';
}
const sightsOf = (day: StoredDay) => entriesOf(day).filter(isSight);

/** The others stay where they are. */
const dayWithout = (day: StoredDay, gone: DayEntry[], { telling }: Work) =>
  withEntries(day, without(entriesOf(day), gone), telling);

const fewestSights = 2;

/** Fewer visits, and the best known of them stay. */
export const withFewer = (task: Work, [from, to]: readonly [number, number] = [0, Infinity]) =>
  onEachDay(
    task,
    (day) => {
      const sights = sightsOf(day);
      const [first, second] = sights
        .filter((entry) => (entry.from ?? 0) >= from && (entry.from ?? 0) < to)
        .sort((a, b) => worthOf(a.stop!) - worthOf(b.stop!));
      if (sights.length <= fewestSights || !first) return null;
      return dayWithout(day, second && sights.length > 4 ? [first, second] : [first], task);
    },
    'easy_already',
  );

const worthALeg = 15;
/** People come for the best known places, whatever the way. */
const famous = 94;
/** The others are worth so many minutes more. */
const minutesOfFame = 0.25;

/** Leaves out what takes the longest ways. */
export const withoutLongWays = (task: Work) =>
  onEachDay(
    task,
    (day) => {
      const sights = sightsOf(day);
      if (sights.length <= fewestSights) return null;
      const entries = entriesOf(day);
      const saved = sights.map((entry) => {
        const rest = entries.filter((one) => !isSame(one, entry));
        // Adding it again tells what it costs on the way.
        return { entry, minutes: fit(day, rest, task.telling, entry)?.addedMinutes ?? 0 };
      });
      const gain = ({ entry, minutes }: (typeof saved)[number]) =>
        minutes - worthOf(entry.stop!) * minutesOfFame;
      const farthest = saved
        .filter(({ entry, minutes }) => minutes >= worthALeg && worthOf(entry.stop!) < famous)
        .sort((a, b) => gain(b) - gain(a))[0];
      return farthest ? dayWithout(day, [farthest.entry], task) : null;
    },
    daysAt(task).some((at) => sightsOf(task.plan.days[at]!).length > fewestSights)
      ? 'short_ways'
      : 'easy_already',
  );
