import type { DraftDayChange, DraftQualityWarning } from '../../../../src/records/draft';
import type { TripStop } from '../../../../src/records/trip';
import { clockOf } from '../../../planner/guide/openHours';
import type { TripWords } from '../../../planner/words/tripWords';
import type { StoredDay } from '../../../trips/trips';
import { entriesOf, isSame, keepsLength, type DayEntry } from '../../../trips/hours/dayEntries';
import { trainAt } from '../../hours/laterTrain';
import { mostVisits, visitsOf } from '../../plan';
import { titleOf } from '../../../planner/days/stopTexts';
import { tell } from '../../../planner/words/said';

const keyOf = ({ stop_key, name }: TripStop) => stop_key ?? name ?? '';
const keysOf = (day: StoredDay) => visitsOf(day).map(keyOf);

/** "20:00", or "20:00–22:00" where the traveller has said how long it takes. */
const hourOf = (entry: DayEntry): string =>
  [entry.from!, ...(keepsLength(entry) ? [entry.to!] : [])].map(clockOf).join('–');

/** "20:00 Dinner at Izuu" for each stop and meal that is at another time than before. */
function newHours(before: StoredDay, after: StoredDay, words: TripWords): string[] {
  const told = (day: StoredDay) =>
    entriesOf(day).flatMap((entry) =>
      (entry.is === 'stop' || entry.is === 'meal') && entry.from !== null
        ? `${hourOf(entry)} ${tell(titleOf(entry), words)}`
        : [],
    );
  const old = told(before);
  return told(after).filter((line) => !old.includes(line));
}

/** So many minutes less are worth telling. */
const LESS = 15;

/** "20:00 Dinner at Izuu" for what was on the day before, at an hour that is worth telling of. */
export function hoursMoved(before: StoredDay, after: StoredDay, words: TripWords): string[] {
  const old = entriesOf(before);
  return entriesOf(after).flatMap((entry) => {
    if (entry.is !== 'stop' && entry.is !== 'meal') return [];
    const was = old.find((one) => isSame(one, entry) || (one.meal && one.meal === entry.meal));
    if (entry.from === null || was?.from == null) return [];
    const isMoved = Math.abs(entry.from - was.from) > LESS;
    const isAsLong = entry.to! - entry.from === was.to! - was.from;
    return isMoved || (keepsLength(entry) && !isAsLong)
      ? [`${hourOf(entry)} ${tell(titleOf(entry), words)}`]
      : [];
  });
}

/** What nobody has asked for: a train that is taken at another hour, and visits that are shorter. */
export function sideEffects(
  trip: StoredDay[],
  before: StoredDay,
  after: StoredDay,
  words: TripWords,
): string[] {
  const [old, now] = [trainAt(before), trainAt(after)];
  const town = after.record.trip_region?.split(', ')[0];
  const train =
    now !== null && old !== now && town
      ? [`${clockOf(now)} ${words.say('by_train', { place: words.place(town) })}`]
      : [];
  const visits = (day: StoredDay) =>
    entriesOf(day).flatMap((entry) => {
      const { stop, from, to, meal } = entry;
      return stop && from !== null && to !== null && !meal
        ? [{ stop, minutes: to - from, isAsked: keepsLength(entry) }]
        : [];
    });
  // It may have come from another day.
  const all = trip.flatMap(visits);
  const shorter = visits(after).flatMap(({ stop, minutes, isAsked }) => {
    const usual = all.find((one) => keyOf(one.stop) === keyOf(stop))?.minutes ?? 0;
    const less = { place: stop.name ?? '', minutes: usual - minutes };
    return less.minutes >= LESS && !isAsked ? [words.say('visit_shorter', less)] : [];
  });
  return [...train, ...shorter];
}

/** What has become of each day: what is new on it, what has left it for another day or for good, or its hours. */
export function dayChanges(
  before: StoredDay[],
  after: StoredDay[],
  words: TripWords,
  /** In which the plan is read. */
  planWords: TripWords,
): DraftDayChange[] {
  const old = before.map(keysOf);
  const now = after.map(keysOf);
  return after.flatMap((day, at): DraftDayChange | DraftDayChange[] => {
    const added = visitsOf(day).filter((stop) => !old.flat().includes(keyOf(stop)));
    const gone = visitsOf(before[at]!).filter((stop) => !now[at]!.includes(keyOf(stop)));
    const movedIn = now[at]!.some((key) => old.flat().includes(key) && !old[at]!.includes(key));
    if (!added.length && !gone.length && !movedIn) {
      const hours = [
        ...sideEffects(before, before[at]!, day, words),
        ...newHours(before[at]!, day, planWords),
      ];
      return hours.length ? [{ day: at + 1, hours }] : [];
    }
    const moves = gone.flatMap((stop) => {
      const to = now.findIndex((keys) => keys.includes(keyOf(stop)));
      return to < 0 ? [] : [[keyOf(stop), to + 1] as const];
    });
    return {
      day: at + 1,
      added: added.map(({ name }) => name ?? ''),
      removed: gone.map(keyOf),
      moved_to: Object.fromEntries(moves),
      names: Object.fromEntries(gone.map((stop) => [keyOf(stop), stop.name ?? ''])),
    };
  });
}

export const warningsOn = (days: StoredDay[], changed: number[]): DraftQualityWarning[] =>
  changed
    .filter((number) => visitsOf(days[number - 1]!).length > mostVisits)
    .map((day) => ({ code: 'over_stop_budget', day, detail: null }));

/** What the assistant says when it is done, a line for each day. */
export function sayChanges(
  changes: DraftDayChange[],
  days: number[],
  words: TripWords,
  alsoOn: (day: number) => string[],
  /** What is said beside it: "Izuu isn't open then, so you'll eat at Gion Karyo." */
  told: string[] = [],
): string {
  const lines = days.flatMap((day) => {
    const change = changes.find((one) => one.day === day);
    const { added = [], removed = [], moved_to = {}, names = {}, hours = [] } = change ?? {};
    if (!change || hours.length) return [words.say('day_rearranged', { day }), ...hours];
    const cameFrom = changes.flatMap((other) =>
      Object.entries(other.moved_to ?? {}).flatMap(([key, to]) =>
        to === day ? [other.names?.[key] ?? key] : [],
      ),
    );
    const left = removed.filter((key) => !moved_to[key]).map((key) => names[key] ?? key);
    const isNamed = (name: string, others: string[]) =>
      told.some((line) => line.includes(name) && others.some((other) => line.includes(other)));
    const [came, moved] = [added, cameFrom].map((names) =>
      names.filter((name) => !isNamed(name, left)),
    ) as [string[], string[]];
    const gone = left.filter((name) => !isNamed(name, added));
    const also = alsoOn(day);
    // Hours alone don't say on which day they are.
    const isNameless = came.length + moved.length + gone.length === 0;
    return [
      ...(isNameless && also.length ? [words.say('day_rearranged', { day })] : []),
      ...(came.length ? [words.say('day_gains', { day, places: words.list(came) })] : []),
      ...(moved.length ? [words.say('day_takes', { day, places: words.list(moved) })] : []),
      ...(gone.length ? [words.say('day_loses', { day, places: words.list(gone) })] : []),
      ...also,
    ];
  });
  return lines.join('\n');
}
