import { mealAt } from '../../planner/days/chooseMeals';
import { needsClimbing } from '../../planner/guide/stairs';
import { entriesOf, isSame, type DayEntry } from '../../trips/hours/dayEntries';
import { knownPlace } from '../../trips/hours/stopEntries';
import type { StoredDay } from '../../trips/trips';
import { fit, withEntries, worthOf } from '../hours/fitting';
import { without } from '../hours/squeeze';
import type { Outcome, Work } from '../plan';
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

/** A hill takes so many minutes on foot, however short the way is. */
const CLIMB = 45;
/** The kinds of which one sees the most on foot, and how much of the time there one walks. */
const onFoot = [
  'park',
  'garden',
  'zoo',
  'street',
  'neighborhood',
  'theme_park',
  'island',
  'mountain',
];
const WALKED = 0.5;

/** So many minutes one walks at a place itself. */
function walkedAt({ stop, from, to }: DayEntry): number {
  const found = stop && knownPlace(stop);
  if (found?.type !== 'sight' && found?.type !== 'area') return 0;
  const isWalk = found.type === 'area' || onFoot.includes(found.place.kind);
  return (
    (needsClimbing(found.place) ? CLIMB : 0) + (isWalk ? ((to ?? 0) - (from ?? 0)) * WALKED : 0)
  );
}

/** Leaves out what takes the longest ways; where all are short, what one walks the most for. */
export function withoutLongWays(task: Work): Outcome {
  const { words } = task;
  const outcome = onEachDay(
    task,
    (day) => {
      const sights = sightsOf(day).filter(({ stop }) => !stop!.booking);
      if (sightsOf(day).length <= fewestSights) return null;
      const entries = entriesOf(day);
      const saved = sights.map((entry) => {
        const rest = entries.filter((one) => !isSame(one, entry));
        // Adding it again tells what it costs on the way.
        return { entry, minutes: fit(day, rest, task.telling, entry)?.addedMinutes ?? 0 };
      });
      const gain = ({ entry, minutes }: (typeof saved)[number]) =>
        minutes - worthOf(entry.stop!) * minutesOfFame;
      const most = (all: typeof saved) => [...all].sort((a, b) => gain(b) - gain(a))[0];
      const others = saved.filter(({ entry }) => worthOf(entry.stop!) < famous);
      const walked = saved.map((one) => ({ ...one, minutes: one.minutes + walkedAt(one.entry) }));
      const farthest =
        most(others.filter(({ minutes }) => minutes >= worthALeg)) ??
        most(walked.filter(({ entry }) => worthOf(entry.stop!) < famous)) ??
        // Of places that all come for, the one that would be missed the least.
        [...saved].sort((a, b) => worthOf(a.entry.stop!) - worthOf(b.entry.stop!))[0];
      return farthest ? dayWithout(day, [farthest.entry], task) : null;
    },
    'easy_already',
  );
  return 'plan' in outcome ? { ...outcome, told: [words.say('less_walking', {})] } : outcome;
}
