import type { Meal } from '../../../planner/days/dayTask.types';
import { clockOf } from '../../../planner/guide/openHours';
import { entriesOf, entryAt, type DayEntry } from '../../../trips/hours/dayEntries';
import { windowsOf } from '../../../trips/hours/fitDay';
import { frameIn, knownPlace } from '../../../trips/hours/stopEntries';
import type { StoredDay } from '../../../trips/trips';
import { mealOf } from '../hours/arrange';
import { withEntryAt } from '../hours/atHour';
import { asks } from '../words/changeWords';
import { eachDay } from '../words/eachDay';
import { placesNamed } from '../words/findNamed';
import { limitsOf, withEntries } from '../hours/fitting';
import { clocksSaid, hourAsked, spanIn, type HourAsked } from '../words/hourAsked';
import { mealNamed, withoutMealTimes, withTableFor } from '../hours/mealTables';
import { withNewMeal } from '../hours/newMeal';
import { whyNot } from '../hours/whyNot';
import { daysAt, todayIn, type Change, type Outcome, type Plan, type Task } from '../plan';
import { kindsIn, sightsMeant } from '../words/sightsMeant';
import { addsOne } from '../words/ordersMore';
import { dayNamed } from '../words/daysNamed';
import { saysMore } from '../words/saysMore';
import { losesTrip, squeeze } from '../hours/squeeze';

const HALF_DAY = 720;
/** Nobody visits anything before five, or has lunch before ten. */
const [FIRST_VISIT, FIRST_MEAL] = [300, 600];
const MORNING = 420;

/** "Eight" is in the evening for a dinner, and in the morning for a market. Nothing moves to before `now`. */
function newHour({ from, meal }: DayEntry, asked: HourAsked, now: number): number {
  if ('by' in asked) {
    const wanted = Math.max(from! + asked.by, Math.ceil(now / 5) * 5);
    return asked.by < 0 ? Math.min(from!, wanted) : wanted;
  }
  const { at, said } = asked;
  const other = at + HALF_DAY;
  if (said === 'exactly' || at > HALF_DAY) return at;
  if (said === 'onClock' && !meal) return at < MORNING ? other : at;
  return Math.abs(other - from!) < Math.abs(at - from!) ? other : at;
}

/** "Half past seven" is in the evening for a dinner. */
const mealHour = (meal: Meal, { at, said }: Extract<HourAsked, { at: number }>): number =>
  said !== 'exactly' && at < (meal === 'lunch' ? FIRST_MEAL : HALF_DAY) ? at + HALF_DAY : at;

/** The day with one entry at another hour; a table that is closed by then gives way to another. */
function withHour(task: Task, day: StoredDay, old: DayEntry, asked: HourAsked): StoredDay | null {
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
  if (moved) return moved;
  const until = from + old.to! - old.from!;
  const isOpen = windows.some(([open, close]) => open <= from && until <= close);
  const other = old.meal && !isOpen && withTableFor(task, day, { ...old, from });
  // Nobody who asks for nine wants another table at eight, and nobody later who asks for earlier.
  const seat = other && entriesOf(other).find((one) => one.meal === old.meal);
  const isThen = (at: number) => ('by' in asked ? (at - old.from!) * asked.by > 0 : at === from);
  return seat && isThen(seat.from!) ? other : null;
}

/** Why a meal that was only to be at another hour is at another table. */
function tablesChanged({ words, plan: before }: Task, after: Plan): string[] {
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
function moveAll(task: Task, at: number | null, by: number): Outcome | null {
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
  return eachDay({ ...task, at }, isLate, 'nothing_fits');
}

/** "Verschieb das Essen auf acht" is about dinner, and "let's eat later" about the next meal. */
function mealBy({ plain, plan, at, telling }: Task, asked: HourAsked): Meal | null {
  // "The castle after lunch" leaves lunch where it is.
  if (!asks(withoutMealTimes(plain), 'food')) return null;
  if ('at' in asked) return asked.at % HALF_DAY < 300 || asked.at === HALF_DAY ? 'lunch' : 'dinner';
  if (!asks(plain, 'later', 'earlier') || asks(plain, 'before', 'after') || kindsIn(plain).length)
    return null;
  const day = plan.days[at ?? todayIn(plan, telling)];
  const next = day && entriesOf(day).find(({ meal }) => meal);
  return next?.meal ?? null;
}

/** "Start an hour later", and not only "start later" */
const startsLater = (plain: string) =>
  spanIn(plain) !== null &&
  (asks(plain, 'lateStart') || (asks(plain, 'begin') && asks(plain, 'later', 'earlier')));

function hourFor(task: Task): HourAsked | null {
  const { plain } = task;
  const { inPlan, others } = placesNamed(task);
  // "Visit the cathedral at 9" adds nothing that stands in the plan.
  const isOwn = inPlan.length > 0 && !others.length;
  const adds = asks(plain, 'add') && !isOwn && !asks(plain, 'move', 'later', 'earlier');
  // "Cambia la comida a las dos"
  const isChanged = asks(plain, 'change') && clocksSaid(plain).length > 0;
  const isOther =
    adds ||
    (addsOne(plain) && !!sightsMeant(plain)) ||
    asks(plain, 'remove', 'calmer', 'lessWalking') ||
    (asks(plain, 'replace') && !isChanged) ||
    (asks(plain, 'lateStart') && !startsLater(plain));
  return isOther ? null : hourAsked(plain);
}

/** What a request names to be at another hour: stops, or else a meal. */
function meantBy(task: Task, asked: HourAsked | null) {
  const { plain } = task;
  const { inPlan, others } = placesNamed(task);
  const isMeal = asked && !inPlan.length && !others.length;
  const meal = isMeal ? (mealNamed(plain) ?? mealBy(task, asked)) : null;
  const keys = inPlan.map(({ stop }) => stop.stop_key);
  const isMeant = (entry: DayEntry) =>
    meal ? mealOf(entry) === meal : !!entry.stop && keys.includes(entry.stop.stop_key);
  return { meal, others, isMeant: meal || keys.length ? isMeant : null };
}

/** What a request wants at another time, or not at all: while it isn't over, that can still be had. */
export function isPutOff(task: Task): (entry: DayEntry) => boolean {
  const asked = hourFor(task);
  const isAsked = asked || asks(task.plain, 'move', 'remove', 'replace');
  return (isAsked && meantBy(task, asked).isMeant) || (() => false);
}

/** "Move dinner to eight", "the castle an hour later" */
export const moveHour: Change = (task) => {
  const { plain, plan, telling } = task;
  const asked = hourFor(task);
  if (!asked) return null;
  const { meal, others, isMeant } = meantBy(task, asked);
  const today = todayIn(plan, telling);
  if (!isMeant) {
    if (others.length || !('by' in asked)) return null;
    const isAll = asks(plain, 'everything') || (spanIn(plain) !== null && !saysMore(plain));
    // "Push everything to tomorrow" is about no hours.
    if (isAll && spanIn(plain) === null && dayNamed(plain, plan.days.length) !== null) return null;
    if (isAll) return moveAll(task, task.at ?? today, asked.by);
    const at = task.at ?? (today < 0 ? null : today);
    return startsLater(plain) ? moveAll(task, at, asked.by) : null;
  }
  // "Postpone the castle to tomorrow" gives it another day.
  const isElsewhere =
    !meal && task.at !== null && !entriesOf(plan.days[task.at]!).some((entry) => isMeant(entry));
  if (isElsewhere && 'by' in asked) return null;
  const at = task.at ?? (meal && today >= 0 ? today : null);
  const meantOn = (day: StoredDay) =>
    entriesOf(day).filter((entry) => entry.from !== null && isMeant(entry));
  const outcome: Outcome = eachDay(
    { ...task, at },
    (day) => {
      const meant = meantOn(day);
      // "Lunch at one on Friday", which had none
      const isEaten = plan.begun?.some(
        (past) => past.at === at && knownPlace(past.stop)?.type === 'restaurant',
      );
      if (!meant.length && meal && at !== null && 'at' in asked && !isEaten)
        return withNewMeal(task, day, meal, mealHour(meal, asked));
      return meant.reduce<StoredDay | null>(
        (now, entry) => withHour(task, now ?? day, entry, asked) ?? now,
        null,
      );
    },
    'nothing_fits',
  );
  if ('plan' in outcome) return { ...outcome, told: tablesChanged(task, outcome.plan) };
  const [first] = daysAt({ ...task, at }).flatMap((index) =>
    meantOn(plan.days[index]!).map((entry) => ({ entry, index })),
  );
  if (!first && meal && at !== null)
    return { refused: task.words.say(`no_${meal}_then`, { day: at + 1 }) };
  return first
    ? whyNot(task, first.entry, first.index, newHour(first.entry, asked, 0))
    : { refused: task.words.say(meal ? 'which_day' : 'which_stop', {}) };
};
