import type { Meal } from '../../planner/days/dayTask.types';
import { entriesOf, isSame, type DayEntry } from '../../trips/hours/dayEntries';
import { mealOf } from '../hours/mealOf';
import { withEntries } from '../hours/fitting';
import { isDayTrip } from '../hours/whatStays';
import type { Outcome, Work } from '../plan';
import { sightOf } from '../sightOf';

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
): Outcome {
  if (at === null) return { refused: words.say('which_day', {}) };
  const day = plan.days[at]!;
  const entries = entriesOf(day);
  const gone = entries.filter((entry) => entry.from !== null && isGone(entry));
  if (!gone.length) return { refused: words.say('nothing_changed', {}) };
  const left = entries.filter((entry) => !gone.includes(entry));
  // A table that is gone is told of by its name.
  const isNameless = gone.every((entry) => entry.is === 'meal' && !entry.stop);
  return {
    plan: { ...plan, days: plan.days.with(at, withEntries(day, left, telling)) },
    ...(isNameless && { told: [words.say('meal_off', { day: at + 1 })] }),
  };
}

/**
 * Whoever has the afternoon off is done with the morning by then, and with lunch it is over in any case. What begins before
 * six is no evening out.
 */
const [ONE, LAST_LUNCH, SIX] = [780, 870, 1080];

/**
 * What has to go for a part of a day to be free. One eats all the same, but for a free evening, and what is
 * over before lunch belongs to the morning.
 */
export function inWayOf(entries: DayEntry[], [from, to]: readonly [number, number]): DayEntry[] {
  const lunch = entries.find((entry) => mealOf(entry) === 'lunch');
  const morning = lunch && lunch.from! <= LAST_LUNCH ? lunch.from! : ONE;
  const isOver = (entry: DayEntry) => from === NOON && !!lunch && entry.to! <= morning;
  // Who is back from the mountains at five has no afternoon.
  const isOut = (entry: DayEntry) => isDayTrip(entry) && entry.to! > Math.max(from, ONE);
  return entries.filter(
    (entry) =>
      (!!entry.stop || entry.is === 'meal') &&
      entry.from !== null &&
      (entry.from >= from || isOut(entry)) &&
      entry.from < (to === EVENING ? SIX : to) &&
      !isOver(entry) &&
      (to > EVENING || !mealOf(entry)),
  );
}

/** A part of a day without visits. */
export function withPartFree(task: Work, at: number, part: readonly [number, number]): Outcome {
  const gone = inWayOf(entriesOf(task.plan.days[at]!), part);
  return cleared(task, at, (entry) => gone.some((one) => isSame(one, entry)));
}

/** A day on which one doesn't eat, or not with us; a market is still seen then. */
export const withoutMeal = (task: Work, at: number | null, meal: Meal): Outcome =>
  cleared(task, at, (entry) => mealOf(entry) === meal && !sightOf(entry));
