import type { DraftDayChange, DraftQualityWarning } from '../../src/records/draft';
import type { TripStop } from '../../src/records/trip';
import { mostVisits, visitsOf } from './plan';
import { titleOf } from '../planner/days/stopTexts';
import { clockOf } from '../planner/guide/openHours';
import { tell } from '../planner/words/said';
import type { TripWords } from '../planner/words/tripWords';
import { entriesOf } from '../trips/day/dayEntries';
import type { StoredDay } from '../trips/trips';

/** What the traveller has added by its name gets a new key when they say it again: "no, in the afternoon". */
const keyOf = ({ stop_key, stop_kind, name }: TripStop) =>
  (stop_kind === 'custom' ? name : stop_key) ?? '';
const keysOf = (day: StoredDay) => visitsOf(day).map(keyOf);

/** So many minutes later or earlier nobody needs to hear of. */
const SLIGHT = 15;
/** So many they have to, whatever else is new on that day. */
const FAR = 60;

/** "20:00 Dinner at Izuu" for each stop and meal that is so many minutes off; new ones count as `ofNew`. */
function hoursOf(
  before: StoredDay,
  after: StoredDay,
  words: TripWords,
  { least = SLIGHT, ofNew = Infinity } = {},
): string[] {
  const told = (day: StoredDay) =>
    entriesOf(day).flatMap((entry) =>
      (entry.is === 'stop' || entry.is === 'meal') && entry.from !== null
        ? { from: entry.from, to: entry.to!, title: tell(titleOf(entry), words) }
        : [],
    );
  const old = told(before);
  return told(after)
    .filter(({ from, to, title }) => {
      const was = old.find((one) => one.title === title);
      const off = was ? Math.max(Math.abs(from - was.from), Math.abs(to - was.to)) : ofNew;
      return off >= least;
    })
    .map(({ from, title }) => `${clockOf(from)} ${title}`);
}

/** What has become of each day: what is new on it, what has left it for another day or for good, or its hours. */
export function dayChanges(
  before: StoredDay[],
  after: StoredDay[],
  words: TripWords,
): DraftDayChange[] {
  const [old, now] = [before.map(keysOf), after.map(keysOf)];
  return after.flatMap((day, at): DraftDayChange | [] => {
    const came = visitsOf(day).filter((stop) => !old[at].includes(keyOf(stop)));
    const gone = visitsOf(before[at]).filter((stop) => !now[at].includes(keyOf(stop)));
    if (!came.length && !gone.length) {
      const hours = hoursOf(before[at], day, words);
      return hours.length ? { day: at + 1, hours } : [];
    }
    const moves = gone.flatMap((stop) => {
      const to = now.findIndex((keys) => keys.includes(keyOf(stop)));
      return to < 0 ? [] : [[keyOf(stop), to + 1] as const];
    });
    const isNew = (stop: TripStop) => !old.flat().includes(keyOf(stop));
    return {
      day: at + 1,
      added: came.filter(isNew).map(({ name }) => name ?? ''),
      removed: gone.map(keyOf),
      moved_to: Object.fromEntries(moves),
      names: Object.fromEntries(gone.map((stop) => [keyOf(stop), stop.name ?? ''])),
    };
  });
}

export const warningsOn = (days: StoredDay[], changed: number[]): DraftQualityWarning[] =>
  changed
    .filter((number) => visitsOf(days[number - 1]).length > mostVisits)
    .map((day) => ({ code: 'over_stop_budget', day, detail: null }));

/** Visits that have become shorter so that all fits: nobody has asked for that. */
const shorterOn = (before: StoredDay, after: StoredDay, words: TripWords): string[] =>
  entriesOf(after).flatMap(({ stop, meal, from, to }) => {
    const old = entriesOf(before).find((one) => one.stop && one.stop.stop_key === stop?.stop_key);
    const minutes = (old?.to ?? 0) - (old?.from ?? 0) - ((to ?? 0) - (from ?? 0));
    return minutes >= SLIGHT && !meal && from !== null && !stop?.visit?.keeps_length
      ? [words.say('visit_shorter', { minutes, place: stop?.name ?? '' })]
      : [];
  });

/** Of so many days nobody reads all hours. */
const MANY = 3;

/** "Days 2 and 3 have changed places." */
export const tellTurned = (before: StoredDay[], after: StoredDay[], words: TripWords): string[] =>
  before.flatMap(({ id }, at) => {
    const other = after.findIndex((day) => day.id === id);
    return other > at ? words.say('days_turned', { one: at + 1, other: other + 1 }) : [];
  });

/** What else has become of a plan, a line for each. */
export function tellChanges(
  before: StoredDay[],
  after: StoredDay[],
  changes: DraftDayChange[],
  words: TripWords,
): string[] {
  const others = changes.filter(({ day }) => before[day - 1].id === after[day - 1].id);
  const moved = others.flatMap(({ moved_to = {}, names = {} }) =>
    Object.entries(moved_to).map(([key, to]) => ({ to, name: names[key] ?? key })),
  );
  const told = others.flatMap(
    ({ day, added = [], removed = [], moved_to = {}, names = {}, hours }) => {
      if (hours)
        return [words.say('day_rearranged', { day }), ...(others.length < MANY ? hours : [])];
      const came = moved.filter(({ to }) => to === day).map(({ name }) => name);
      const gone = removed.filter((key) => !moved_to[key]).map((key) => names[key] ?? key);
      const lines = { day_gains: added, day_takes: came, day_loses: gone };
      const [old, now] = [before[day - 1], after[day - 1]];
      const far = others.length < MANY ? hoursOf(old, now, words, { least: FAR, ofNew: 0 }) : [];
      return [
        ...(['day_gains', 'day_takes', 'day_loses'] as const).flatMap((key) =>
          lines[key].length ? [words.say(key, { day, places: words.list(lines[key]) })] : [],
        ),
        ...(far.length ? [words.say('day_rearranged', { day }), ...far] : []),
      ];
    },
  );
  return [...told, ...after.flatMap((day, at) => shorterOn(before[at], day, words))];
}
