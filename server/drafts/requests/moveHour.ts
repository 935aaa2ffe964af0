import type { Meal } from '../../planner/days/dayTask.types';
import { mealIn } from '../../planner/days/mealTexts';
import { entryAt, type DayEntry } from '../../trips/hours/dayEntries';
import { windowsOf } from '../../trips/hours/fitDay';
import { frameIn } from '../../trips/hours/stopEntries';
import type { StoredDay } from '../../trips/trips';
import { entriesOf } from '../writeDay';
import { asks } from './changeWords';
import { eachDay } from './eachDay';
import { placesNamed } from './findNamed';
import { fit, limitsOf, withEntries } from './fitting';
import { hourAsked, spanIn, type HourAsked } from './hourAsked';
import { mealNamed, withTableFor } from './mealTables';
import type { Change, Outcome, Task } from './plan';
import { squeeze, without } from './squeeze';

const HALF_DAY = 720;
const WAY = 15;

/** "Eight" is in the evening for a dinner, and in the morning for a market. Nothing moves to before `now`. */
function newHour(from: number, asked: HourAsked, now: number): number {
  if ('by' in asked) {
    const wanted = Math.max(from + asked.by, Math.ceil(now / 5) * 5);
    return asked.by < 0 ? Math.min(from, wanted) : wanted;
  }
  const { at } = asked;
  const other = at + HALF_DAY;
  return at <= HALF_DAY && Math.abs(other - from) < Math.abs(at - from) ? other : at;
}

/** The same at an hour that the traveller has set, so that it stays there. */
function setTo(entry: DayEntry, from: number): DayEntry {
  const to = from + (entry.to ?? entry.from!) - entry.from!;
  const { stop } = entry;
  const visit = { ...stop?.visit, from, to, is_written: true };
  return entryAt({ ...entry, stop: stop && { ...stop, visit } }, from, to);
}

/** The day with one entry at another hour; what would be in its way goes elsewhere, or leaves the day. */
function withHour(task: Task, day: StoredDay, old: DayEntry, asked: HourAsked): StoredDay | null {
  const { telling, clock } = task;
  const frame = frameIn(day.record.date, telling.month);
  const windows = windowsOf(old, frame);
  const now = day.record.date === telling.now?.date ? (clock ?? 0) : 0;
  const wanted = newHour(old.from!, asked, now);
  // "Earlier" is as early as it opens.
  const opens = windows.find(([open]) => wanted < open && open < old.from!)?.[0];
  const from = 'by' in asked ? (opens ?? wanted) : wanted;
  if (from === old.from || from < now) return null;
  const moved = setTo(old, from);
  const others = entriesOf(day).filter(({ html }) => html !== old.html);
  const sorted = (rest: DayEntry[]) =>
    [...rest, moved].sort((one, other) => (one.from ?? 0) - (other.from ?? 0));
  const inWay = others.filter(
    (one) => one.from !== null && one.from < moved.to! + WAY && one.to! + WAY > from,
  );
  const isOpen = windows.some(([open, close]) => open <= from && moved.to! <= close);
  if (isOpen && !inWay.length) return withEntries(day, sorted(others), telling);
  const ways = [
    () => fit(day, others, telling, moved),
    () => fit(day, sorted(others), telling),
    () => fit(day, sorted(without(others, inWay)), telling),
  ];
  for (const way of isOpen ? ways : []) {
    const entries = way()?.entries;
    const isThere = entries?.some((one) => one.from === from && one.stop === moved.stop);
    if (isThere) return withEntries(day, entries!, telling);
  }
  // Another table, where that one is closed by then.
  return mealIn(old.html) ? withTableFor(task, day, { ...old, from }) : null;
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
    return Number.isFinite(first)
      ? withEntries(day, squeeze(day, late, telling, limits).entries, telling)
      : null;
  };
  return eachDay({ ...task, at }, isLate, 'nothing_fits');
}

/** "Verschieb das Essen auf acht" is about dinner. */
const mealBy = (plain: string, asked: HourAsked): Meal | null =>
  'at' in asked && asks(plain, 'food')
    ? asked.at % HALF_DAY < 300 || asked.at === HALF_DAY
      ? 'lunch'
      : 'dinner'
    : null;

/** "Start an hour later", and not only "start later" */
const startsLater = (plain: string) =>
  spanIn(plain) !== null &&
  (asks(plain, 'lateStart') || (asks(plain, 'begin') && asks(plain, 'later', 'earlier')));

function hourFor(plain: string): HourAsked | null {
  const adds = asks(plain, 'add') && !asks(plain, 'move', 'later', 'earlier');
  const isOther =
    adds ||
    asks(plain, 'remove', 'replace', 'calmer', 'lessWalking') ||
    (asks(plain, 'lateStart') && !startsLater(plain));
  return isOther ? null : hourAsked(plain);
}

/** What a request names to be at another hour: stops, or else a meal. */
function meantBy(task: Task, asked: HourAsked | null) {
  const { plain } = task;
  const { inPlan, others } = placesNamed(task);
  const isMeal = asked && !inPlan.length && !others.length;
  const meal = isMeal ? (mealNamed(plain) ?? mealBy(plain, asked)) : null;
  const keys = inPlan.map(({ stop }) => stop.stop_key);
  const isMeant = ({ html, stop }: DayEntry) =>
    meal ? mealIn(html) === meal : !!stop && keys.includes(stop.stop_key);
  return { meal, others, isMeant: meal || keys.length ? isMeant : null };
}

/** What a request wants at another time, or not at all: while it isn't over, that can still be had. */
export function isPutOff(task: Task): (entry: DayEntry) => boolean {
  const asked = hourFor(task.plain);
  const isAsked = asked || asks(task.plain, 'move', 'remove', 'replace');
  return (isAsked && meantBy(task, asked).isMeant) || (() => false);
}

/** "Move dinner to eight", "the castle an hour later" */
export const moveHour: Change = (task) => {
  const { plain, plan, telling } = task;
  const asked = hourFor(plain);
  if (!asked) return null;
  const { meal, others, isMeant } = meantBy(task, asked);
  const today = plan.days.findIndex(({ record }) => record.date === telling.now?.date);
  if (!isMeant) {
    if (others.length || !('by' in asked)) return null;
    if (asks(plain, 'everything')) return moveAll(task, task.at ?? today, asked.by);
    const at = task.at ?? (today < 0 ? null : today);
    return startsLater(plain) ? moveAll(task, at, asked.by) : null;
  }
  const at = task.at ?? (meal && today >= 0 ? today : null);
  return eachDay(
    { ...task, at },
    (day) =>
      entriesOf(day)
        .filter((entry) => entry.from !== null && isMeant(entry))
        .reduce<StoredDay | null>(
          (now, entry) => withHour(task, now ?? day, entry, asked) ?? now,
          null,
        ),
    'nothing_fits',
  );
};
