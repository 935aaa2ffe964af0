import type { Meal } from '../../planner/days/dayTask.types';
import { clockOf } from '../../planner/guide/openHours';
import { entriesOf, entryAt, type DayEntry } from '../../trips/hours/dayEntries';
import { windowsOf } from '../../trips/hours/fitDay';
import { frameIn, knownPlace } from '../../trips/hours/stopEntries';
import type { StoredDay } from '../../trips/trips';
import { mealOf } from '../hours/arrange';
import { withEntryAt } from '../hours/atHour';
import { withFullMorning } from '../hours/beforeLunch';
import { limitsOf, withEntries } from '../hours/fitting';
import { withTableFor } from '../hours/mealTables';
import { withNewMeal } from '../hours/newMeal';
import { losesTrip, squeeze } from '../hours/squeeze';
import { whyNot } from '../hours/whyNot';
import { daysAt, type Outcome, type Plan, type Work } from '../plan';
import { onEachDay } from './eachDay';

export const HALF_DAY = 720;
/** Nobody visits anything before four, or has lunch before ten. */
export const [FIRST_VISIT, FIRST_MEAL] = [240, 600];

/** A time of the clock, or how much later than planned; in minutes. */
type HourAsked = { at: number } | { by: number };

/** Nothing moves to before `now`. */
function newHour({ from }: DayEntry, asked: HourAsked, now: number): number {
  if ('at' in asked) return asked.at;
  const wanted = Math.max(from! + asked.by, Math.ceil(now / 5) * 5);
  return asked.by < 0 ? Math.min(from!, wanted) : wanted;
}

/** The day with one entry at another hour; a table that is closed by then gives way to another. */
function withHour(task: Work, day: StoredDay, old: DayEntry, asked: HourAsked): StoredDay | null {
  const { telling } = task;
  const frame = frameIn(day.record.date, telling.month);
  const windows = windowsOf(old, frame);
  const isToday = !!telling.now && day.record.date === telling.now.date;
  const now = isToday ? telling.now!.minutes : 0;
  const wanted = newHour(old, asked, now);
  // "Earlier" is as early as it opens.
  const opens = windows.find(([open]) => wanted < open && open < old.from!)?.[0];
  const from = 'by' in asked ? (opens ?? wanted) : wanted;
  const first = old.meal ? FIRST_MEAL : FIRST_VISIT;
  if (from === old.from) return day;
  if (from < Math.max(now, first)) return null;
  const moved = withEntryAt(task, day, old, from);
  if (moved)
    return mealOf(old) === 'lunch' && from > old.from! ? withFullMorning(task, day, moved) : moved;
  const until = from + old.to! - old.from!;
  const isOpen = windows.some(([open, close]) => open <= from && until <= close);
  const other = old.meal && !isOpen && withTableFor(task, day, { ...old, from });
  // Nobody who asks for nine wants another table at eight, and nobody later who asks for earlier.
  const seat = other && entriesOf(other).find((one) => one.meal === old.meal);
  const isThen = (at: number) => ('by' in asked ? (at - old.from!) * asked.by > 0 : at === from);
  return seat && isThen(seat.from!) ? other : null;
}

/** Why a meal that was only to be at another hour is at another table. */
function tablesChanged({ words, plan: before }: Work, after: Plan): string[] {
  const tables = (day: StoredDay) => entriesOf(day).filter(({ meal, stop }) => stop && meal);
  return after.days.flatMap((day, at) => {
    const old = tables(before.days[at]!);
    return tables(day).flatMap(({ meal, stop, from }) => {
      const gone = old.find((one) => one.meal === meal)?.stop;
      return gone && gone.stop_key !== stop!.stop_key
        ? words.say('table_closed_then', {
            old: gone.name ?? '',
            place: stop!.name ?? '',
            time: clockOf(from!),
          })
        : [];
    });
  });
}

/** "Push everything back an hour": what then has no room leaves the day. */
export function moveAll(task: Work, at: number | null, by: number): Outcome {
  const { telling, words } = task;
  if (at === -1) return { refused: words.say('which_day', {}) };
  const isLate = (day: StoredDay) => {
    const entries = entriesOf(day);
    const first = Math.min(...entries.flatMap(({ from }) => from ?? []));
    const late = entries.map((entry) =>
      entry.from === null ? entry : entryAt(entry, entry.from + by, entry.to! + by),
    );
    const limits = { ...limitsOf(day, telling), start: first + by };
    if (!Number.isFinite(first)) return null;
    const { entries: kept, left } = squeeze(day, late, telling, limits);
    return losesTrip(left) ? null : withEntries(day, kept, telling);
  };
  const outcome = onEachDay({ ...task, at }, isLate, 'nothing_fits');
  const first =
    at === null ? undefined : entriesOf(task.plan.days[at]!).find(({ from }) => from !== null);
  return 'refused' in outcome && first?.stop ? whyNot(task, first, at!, first.from! + by) : outcome;
}

/** What is meant at another hour, on each day that has it; a meal also where it is new. */
export function atOtherHour(
  task: Work,
  isMeant: (entry: DayEntry) => boolean,
  meal: Meal | null,
  asked: HourAsked,
): Outcome {
  const { at, plan } = task;
  const meantOn = (day: StoredDay) =>
    entriesOf(day).filter((entry) => entry.from !== null && isMeant(entry));
  const outcome = onEachDay(
    task,
    (day) => {
      const meant = meantOn(day);
      // "Lunch at one on Friday", which had none
      const isEaten = plan.begun?.some(
        (past) => past.at === at && knownPlace(past.stop)?.type === 'restaurant',
      );
      if (!meant.length && meal && at !== null && 'at' in asked && !isEaten)
        return withNewMeal(task, day, meal, asked.at);
      return meant.reduce<StoredDay | null>(
        (now, entry) => withHour(task, now ?? day, entry, asked) ?? now,
        null,
      );
    },
    'nothing_fits',
  );
  if ('plan' in outcome) return { ...outcome, told: tablesChanged(task, outcome.plan) };
  const [first] = daysAt(task).flatMap((index) =>
    meantOn(plan.days[index]!).map((entry) => ({ entry, index })),
  );
  if (!first && meal && at !== null)
    return { refused: task.words.say(`no_${meal}_then`, { day: at + 1 }) };
  return first
    ? whyNot(task, first.entry, first.index, newHour(first.entry, asked, 0))
    : { refused: task.words.say(meal ? 'which_day' : 'which_stop', {}) };
}
