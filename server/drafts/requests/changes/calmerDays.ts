import { mealAt } from '../../../planner/days/chooseMeals';
import { sleptIn } from '../../../planner/days/planDays';
import { has } from '../../../planner/words/lexicon';
import { entriesOf, isSame, type DayEntry } from '../../../trips/hours/dayEntries';
import type { StoredDay } from '../../../trips/trips';
import { knownPlace } from '../../../trips/hours/stopEntries';
import { arrange } from '../hours/arrange';
import { asks } from '../words/changeWords';
import { eachDay } from '../words/eachDay';
import { placesNamed } from '../words/findNamed';
import { fit, withEntries, worthOf, limitsOf } from '../hours/fitting';
import { sightsMeant } from '../words/sightsMeant';
import { ordersMore } from '../words/ordersMore';
import { hoursNamed } from './freeHours';
import { edgeOfDay } from '../words/hourAsked';
import { inSameOrder } from '../hours/inSameOrder';
import { leavesTownAt, withLaterTrain } from '../hours/laterTrain';
import { mealNamed } from '../hours/mealTables';
import { losesTrip, squeeze, without } from '../hours/squeeze';
import type { Change, Task } from '../plan';
import { startHour } from '../words/startHour';
import { isStill } from '../words/wholeTrip';

/** A visit that isn't a meal, as one in a food hall is. */
function isSight({ stop }: DayEntry): boolean {
  const found = stop && knownPlace(stop);
  if (found?.type === 'sight') return !mealAt(found.place);
  return !!stop && found?.type !== 'restaurant';
}
const sightsOf = (day: StoredDay) => entriesOf(day).filter(isSight);

/** The others stay where they are. */
const dayWithout = (day: StoredDay, gone: DayEntry[], { telling }: Task) =>
  withEntries(day, without(entriesOf(day), gone), telling);

const isSpaced = /\p{Script=Latin}/u;

/** "Something quiet", and not "add a quiet café", or "we visit Grandma after lunch" */
function isOnly(plain: string, word: 'relaxed' | 'gentle'): boolean {
  if (!has(plain, word) || asks(plain, 'add', 'food', 'move', 'replace')) return false;
  // German "ruhig" may mean nothing at all.
  const isClear = word === 'gentle' ? asks(plain, 'stairs') : !isSpaced.test(plain);
  return isClear || ordersMore(plain, (part) => has(part, word));
}

const fewestSights = 2;

/** "A lighter lunch" is no calmer day. */
const isCalmer = (plain: string) =>
  (asks(plain, 'calmer') && !mealNamed(plain)) || isOnly(plain, 'relaxed');

/** Fewer visits, and the best known of them stay. */
export const calmerDays: Change = (task) => {
  if (!isCalmer(task.plain)) return null;
  const [from, to] = hoursNamed(task.plain) ?? [0, Infinity];
  return eachDay(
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
};

const worthALeg = 15;
/** People come for the best known places, whatever the way. */
const famous = 94;
/** The others are worth so many minutes more. */
const minutesOfFame = 0.25;

/** Leaves out what takes the longest ways. */
export const lessWalking: Change = (task) => {
  if (!asks(task.plain, 'lessWalking') && !isOnly(task.plain, 'gentle')) return null;
  return eachDay(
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
    'easy_already',
  );
};

/** "Tomorrow a slow morning", and not "a quiet museum in the morning" */
const isSlowMorning = (plain: string) =>
  asks(plain, 'forenoon') &&
  (asks(plain, 'calmer') || has(plain, 'relaxed')) &&
  !asks(plain, 'add', 'food', 'move', 'remove', 'replace') &&
  !sightsMeant(plain);

/** "Start the second day late", and not "start with the castle later" */
const isLate = (task: Task) =>
  asks(task.plain, 'lateStart') ||
  (asks(task.plain, 'begin') && asks(task.plain, 'later') && isStill(placesNamed(task)));

const laterBy = [90, 60, 45, 30];

export const lateStart: Change = (task) => {
  const asked = startHour(task.plain) ?? edgeOfDay(task.plain, 'before');
  if (asked === null && !isSlowMorning(task.plain) && !isLate(task)) return null;
  let isLateAlready = true;
  const outcome = eachDay(
    task,
    (whole) => {
      const first = Math.min(...entriesOf(whole).flatMap(({ from }) => from ?? []));
      const leaves = leavesTownAt(whole);
      const begins = Math.min(first, leaves ?? first);
      // So much later as the day has room for, where no hour is said.
      const starts = asked === null ? laterBy.map((by) => Math.max(begins + by, sleptIn)) : [asked];
      if (!Number.isFinite(first) || starts[0]! <= begins) return null;
      isLateAlready = false;
      const late = starts.map((start) => {
        const { day, from } =
          leaves === null ? { day: whole, from: start } : withLaterTrain(whole, start);
        return { day, limits: { ...limitsOf(day, task.telling), start: from } };
      });
      for (const { day, limits } of late) {
        const entries = entriesOf(day);
        const kept =
          inSameOrder(day, entries, null, task, { earliest: limits.start }) ??
          arrange(day, entries, [], task, limits);
        if (kept) return withEntries(day, kept, task.telling);
      }
      const { day, limits } = late[0]!;
      const { entries, left } = squeeze(day, entriesOf(day), task.telling, limits);
      return entries.some(({ stop }) => stop) && !losesTrip(left)
        ? withEntries(day, entries, task.telling)
        : null;
    },
    'nothing_fits',
  );
  return 'refused' in outcome && isLateAlready
    ? { refused: task.words.say('nothing_changed', {}) }
    : outcome;
};
