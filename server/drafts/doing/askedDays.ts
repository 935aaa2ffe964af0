import { clockOf } from '../../planner/guide/openHours';
import { entriesOf, entryAt, type DayEntry } from '../../trips/hours/dayEntries';
import { mealOf } from '../hours/mealOf';
import { DINNER } from '../hours/askedHours';
import type { Outcome, Work } from '../plan';
import { onEachDay } from './eachDay';
import { mealsTold, mostAround, seated } from './keptFree';

const NOON = 720;
/** Who is done by four has dinner all the same, and lunch who is done by noon. */
export const isMealAfter = (entry: DayEntry, end: number) =>
  !!mealOf(entry) &&
  entry.from !== null &&
  entry.from >= end &&
  end <= (mealOf(entry) === 'lunch' ? NOON : DINNER);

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

/** The way home after a meal, and how long that takes at least. */
const [HOME, A_MEAL] = [20, 60];

/** The entries of a day with a free meal at its end so much earlier or shorter that one is home by then. */
const homeBy = (entries: DayEntry[], end: number): DayEntry[] =>
  entries.map((one) => {
    if (one.is !== 'meal' || one.to! <= end - HOME) return one;
    const before = entries.flatMap((other) => (other !== one && other.to ? other.to : []));
    const [from, to] = [Math.max(one.from! - HOME, ...before), end - HOME];
    return to - from >= A_MEAL ? entryAt(one, from, to) : one;
  });

/** "Done by four": all that has room before, and dinner, unless they go home then. */
export const doneBy =
  (end: number, isLeaving = false) =>
  (task: Work): Outcome => {
    const outcome = onEachDay(
      task,
      (day, at) => {
        const entries = entriesOf(day);
        const isHome = !!day.record.needs_departure_flight;
        // Who flies home then eats on the way.
        const meals = entries.filter(
          (one) => !isLeaving && isMealAfter(one, end) && !(isHome && mealOf(one) === 'lunch'),
        );
        const others = entries.filter((one) => !meals.includes(one));
        const isIn = ({ to }: DayEntry) => to === null || to <= end;
        if (others.every(isIn)) return null;
        const kept = mostAround({ ...task, at }, day, others, [end, Infinity], isLeaving);
        return seated(task, day, [...homeBy(kept, end), ...meals]);
      },
      'nothing_changed',
    );
    if ('refused' in outcome) return outcome;
    const { plan } = outcome;
    const dinners = plan.days.flatMap((day, at) =>
      day === task.plan.days[at] ? [] : dinnerAfter({ ...task, plan }, at, end),
    );
    return { plan, told: [...mealsTold(task, plan), ...dinners] };
  };
