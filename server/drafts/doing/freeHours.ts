import type { Meal } from '../../planner/days/dayTask.types';
import { entriesOf, type DayEntry } from '../../trips/hours/dayEntries';
import { knownPlace } from '../../trips/hours/stopEntries';
import { mealOf } from '../hours/arrange';
import { withEntries } from '../hours/fitting';
import { without } from '../hours/squeeze';
import type { Outcome, Work } from '../plan';

const [NOON, EVENING, MIDNIGHT] = [720, 1050, 1440];
export const hours = {
  forenoon: [0, NOON],
  afternoon: [NOON, EVENING],
  evening: [EVENING, MIDNIGHT],
} as const;
export function cleared(
  { plan, words, telling }: Work,
  at: number | null,
  isGone: (entry: DayEntry) => boolean,
  keepsMeal: boolean,
): Outcome {
  if (at === null) return { refused: words.say('which_day', {}) };
  const day = plan.days[at]!;
  const entries = entriesOf(day);
  const gone = entries.filter((entry) => entry.from !== null && isGone(entry));
  if (!gone.length) return { refused: words.say('nothing_changed', {}) };
  const left = keepsMeal
    ? without(entries, gone)
    : entries.filter((entry) => !gone.includes(entry));
  return { plan: { ...plan, days: plan.days.with(at, withEntries(day, left, telling)) } };
}

/** A part of a day without visits. One eats all the same, but for a free evening. */
export function withPartFree(
  task: Work,
  at: number | null,
  [from, to]: readonly [number, number],
): Outcome {
  const isTable = ({ stop }: DayEntry) => !!stop && knownPlace(stop)?.type === 'restaurant';
  const isGone = (entry: DayEntry) =>
    !!entry.stop && entry.from! >= from && entry.from! < to && (to > EVENING || !isTable(entry));
  return cleared(task, at, isGone, true);
}

/** A day on which one doesn't eat, or not with us. */
export function withoutMeal(task: Work, at: number | null, meal: Meal): Outcome {
  const isMeant = (entry: DayEntry) => mealOf(entry) === meal;
  const outcome = cleared(task, at, isMeant, false);
  const hasTable =
    at !== null && entriesOf(task.plan.days[at]!).some((one) => one.stop && isMeant(one));
  // A table that is gone is told of by its name.
  return 'plan' in outcome && !hasTable
    ? { ...outcome, told: [task.words.say('meal_off', { day: at! + 1 })] }
    : outcome;
}
