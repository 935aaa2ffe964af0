import { entriesOf, type DayEntry } from '../../../trips/hours/dayEntries';
import { knownPlace } from '../../../trips/hours/stopEntries';
import { mealOf } from '../hours/arrange';
import { asks } from '../words/changeWords';
import { placesNamed } from '../words/findNamed';
import { withEntries } from '../hours/fitting';
import { clocksSaid, edgeOfDay } from '../words/hourAsked';
import { mealNamed } from '../hours/mealTables';
import { sightsMeant } from '../words/sightsMeant';
import { todayIn, type Change, type Task } from '../plan';
import { saysMore } from '../words/saysMore';
import { without } from '../hours/squeeze';
import { isStill } from '../words/wholeTrip';

const [NOON, EVENING, MIDNIGHT] = [720, 1050, 1440];
export const hours = {
  forenoon: [0, NOON],
  afternoon: [NOON, EVENING],
  evening: [EVENING, MIDNIGHT],
} as const;
const parts = Object.keys(hours) as (keyof typeof hours)[];

/** When the one part of a day begins and ends that a text names. */
export function hoursNamed(plain: string): readonly [number, number] | null {
  const [part, other] = parts.filter((each) => asks(plain, each));
  return part && !other ? hours[part] : null;
}

/** The day that a request names, or today. */
const dayMeant = ({ at, plan, telling }: Task): number | null => {
  const today = todayIn(plan, telling);
  return at ?? (today < 0 ? null : today);
};

function cleared(task: Task, isGone: (entry: DayEntry) => boolean, keepsMeal: boolean) {
  const { plan, words, telling } = task;
  const at = dayMeant(task);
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

/** "Nothing after nine" */
export const noLater: Change = (task) => {
  const { plain } = task;
  const end = edgeOfDay(plain, 'after');
  if (end === null || sightsMeant(plain) || mealNamed(plain)) return null;
  if (asks(plain, 'keep', 'move', 'replace') || !isStill(placesNamed(task))) return null;
  return cleared(task, ({ to }) => to! > end, false);
};

/** "Keep tomorrow afternoon free": the rest of the day stays, and so does time to eat. */
export const freeHours: Change = (task) => {
  const { plain } = task;
  const named = hoursNamed(plain);
  const isFree = asks(plain, 'cleared', 'rest') || (asks(plain, 'remove') && !saysMore(plain));
  if (!named || !isFree || mealNamed(plain) || sightsMeant(plain)) return null;
  // "Keep tonight free"
  const isOther =
    asks(plain, 'add', 'move', 'replace') || (asks(plain, 'keep') && !asks(plain, 'cleared'));
  if (isOther || !isStill(placesNamed(task))) return null;
  const [from, to] = named;
  const isTable = ({ stop }: DayEntry) => !!stop && knownPlace(stop)?.type === 'restaurant';
  const isGone = (entry: DayEntry) =>
    !!entry.stop && entry.from! >= from && entry.from! < to && (to > EVENING || !isTable(entry));
  return cleared(task, isGone, true);
};

/** "Skip dinner" */
export const noMeal: Change = (task) => {
  const { plain } = task;
  const meal = mealNamed(plain);
  if (!meal || !asks(plain, 'remove') || sightsMeant(plain)) return null;
  if (asks(plain, 'add', 'other', 'move', 'replace', 'except', 'keep', 'later', 'earlier'))
    return null;
  // "No early start, and lunch at one"
  if (!isStill(placesNamed(task)) || clocksSaid(plain).length) return null;
  const isMeant = (entry: DayEntry) => mealOf(entry) === meal;
  const outcome = cleared(task, isMeant, false);
  const at = dayMeant(task);
  const hasTable =
    at !== null && entriesOf(task.plan.days[at]!).some((one) => one.stop && isMeant(one));
  // A table that is gone is told of by its name.
  return 'plan' in outcome && !hasTable
    ? { ...outcome, told: [task.words.say('meal_off', { day: at! + 1 })] }
    : outcome;
};
