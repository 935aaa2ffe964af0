import { isHub, isJourney } from '../plan';
import { stopsOf } from '../dayPlace';
import { schedule } from '../../planner/days/schedule';
import type { DayItem } from '../../planner/days/schedule.types';
import { windowFor, type Window } from '../../planner/guide/openHours';
import { entriesOf, entryAt, isSame, keepsLength, type DayEntry } from '../../trips/day/dayEntries';
import type { Telling } from '../../trips/day/dayTitle';
import { windowsOf } from '../../trips/day/fitDay';
import { flightHours } from '../../trips/day/flightHours';
import { frameIn, knownPlace, minutesFor, spotOf } from '../../trips/day/stopEntries';
import { landsFirst } from '../../trips/stops/dayEnds';
import type { StoredDay } from '../../trips/trips';
import { isDayTrip, isSet, isVisit, lengths, setTo, tableOf, tables, withEntries } from './entries';
import type { Work } from './work';

/** When something shall begin; the same minute twice is an hour that was said. */
export type Begins = Readonly<Window>;
export const ANY: Begins = [0, Infinity];
const isHour = ([first, last]: Begins) => first === last;

/** What is asked of the entries of a day. */
interface Wish {
  /** Of some, when they shall begin. All others stay as near as can be to where they were. */
  begins?: Map<DayEntry, Begins>;
  /** Some that come in this order. */
  line?: DayEntry[];
  /** Nobody is in town before, as with a flight that lands the next morning. */
  since?: number;
}

const [UP, MORNING] = [480, 540];
/** When one is in town on the day of a flight there, has to leave on that of the flight home, and is in bed. */
const [LANDED, FLIGHT_HOME, LATEST, CHILDREN_IN_BED] = [660, 1020, 1410, 1290];
const INTO_TOWN = 20;
/** What was over by then isn't put off until after dinner. */
const [EVENING, LATER] = [1080, 45];
/** So much a meal may shift for something else. */
const HUNGRY = 90;
const LIGHT = 0.1;
/** So much of a visit is enough, and so much where the traveller has said its hour. */
const [ENOUGH, HALF] = [0.8, 0.5];

/** When a day usually begins and ends, and between when one is in town at all. */
export function limitsOf(
  day: StoredDay,
  { now, hasChildren }: Pick<Telling, 'now' | 'hasChildren'>,
) {
  const { record } = day;
  const timed = entriesOf(day).filter(({ from }) => from !== null);
  const first = Math.min(...timed.map(({ from }) => from!));
  const trains = stopsOf(day).flatMap((stop) => (isHub(stop) && stop.visit ? stop.visit.to : []));
  const comes = record.needs_arrival_flight || landsFirst(record);
  const { lands, leaves } = flightHours(record);
  const usual = record.needs_departure_flight
    ? FLIGHT_HOME
    : hasChildren
      ? CHILDREN_IN_BED
      : LATEST;
  const isThere = Math.max(
    isJourney(day) && trains.length ? Math.max(...trains) + INTO_TOWN : 0,
    comes ? Math.min(first, LANDED) : 0,
    lands,
    now && record.date === now.date ? now.minutes : 0,
  );
  return {
    start: Math.max(isThere, Math.min(first, MORNING)),
    end: Math.min(Math.max(usual, ...timed.map(({ to }) => to!)), leaves),
    isThere,
    leaves,
  };
}

/** Hours without some others. */
const without = (hours: Window[], taken: Readonly<Window>[]): Window[] =>
  taken.reduce(
    (left, [from, to]) =>
      left.flatMap(([open, close]): Window[] => {
        const parts: Window[] = [
          [open, Math.min(close, from)],
          [Math.max(open, to), close],
        ];
        return parts.filter(([begins, ends]) => ends > begins);
      }),
    hours,
  );

/** Who is done by six has dinner all the same, unless they leave then. */
export const eatsAfter = ({ content }: StoredDay, ends: number): boolean =>
  (content.ends ?? null) === null && ends <= tables.dinner[0];

/** What the traveller has said of the hours of a day: nothing else may come there. */
function takenOn(day: StoredDay, { meal }: DayEntry): Readonly<Window>[] {
  const { begins = 0, ends = Infinity, free = [] } = day.content.asked ?? {};
  const isFed = !!meal && eatsAfter(day, ends);
  return [[0, begins], ...free, ...(isFed ? [] : [[ends, Infinity] as const])];
}

/** When an entry may begin that nobody has asked to move. */
function aboutItsHour(entry: DayEntry): Begins {
  const { from, meal } = entry;
  if (isSet(entry) || isDayTrip(entry)) return [from!, from!];
  if (!meal) return [0, Math.max(EVENING, from! + LATER)];
  const [first, last] = tables[meal];
  return [
    Math.min(from!, Math.max(first, from! - HUNGRY)),
    Math.max(from!, Math.min(last, from! + HUNGRY)),
  ];
}

const COFFEE = 45;

function usualLength({ stop, meal }: DayEntry): number {
  if (!stop) return lengths[meal ?? 'lunch'];
  return tableOf({ stop }) && !meal ? COFFEE : minutesFor(stop);
}

export const lengthOf = (entry: DayEntry): number =>
  entry.from === null || entry.to === null ? usualLength(entry) : entry.to - entry.from;

function wayTo({ stop }: DayEntry): number {
  const found = stop && knownPlace(stop);
  return stop?.visit?.way ?? (found?.type === 'day_trip' ? found.place.travel_minutes : 0);
}

/** When one can be somewhere on a day, but for what the traveller wants of its hours. */
export function openOn(day: StoredDay, entry: DayEntry, { telling }: Pick<Work, 'telling'>) {
  return windowsOf(entry, frameIn(day.record.date, telling.month));
}

/**
 * The day with these entries at hours at which one can be there: what is asked for as it is asked for, and all else
 * as near as can be to where it was. Nothing is left out: null when there is no room for all of them.
 */
export function arrange(
  work: Pick<Work, 'telling'>,
  day: StoredDay,
  entries: DayEntry[],
  { begins = new Map(), line = [], since = 0 }: Wish = {},
): StoredDay | null {
  const { telling } = work;
  const { start, end, leaves, ...usual } = limitsOf(day, telling);
  const isThere = Math.max(usual.isThere, since);
  const isToday = !!telling.now && telling.now.date === day.record.date;
  const isBehind = (one: DayEntry) =>
    isToday && !begins.has(one) && one.from !== null && one.from < isThere;
  const ahead = entries.filter((one) => (one.from !== null || begins.has(one)) && !isBehind(one));
  const stood = entriesOf(day);

  const itemOf = (entry: DayEntry, share: number): DayItem<DayEntry> => {
    const wanted = begins.get(entry);
    const isSaid = !!wanted && isHour(wanted);
    const hours = openOn(day, isSaid ? setTo(entry, wanted[0], wanted[0]) : entry, work);
    const own = stood.some((one) => isSame(one, entry) && one.from === entry.from) && !wanted;
    // What is closed at its hour already is no reason to change the day.
    const isShut = own && !windowFor(hours, entry.from!, entry.to!);
    const known: Window[] = isShut ? [...hours, [entry.from!, entry.to!]] : hours;
    const open = isSaid ? hours : without(known, takenOn(day, entry));
    // Nobody leaves the town before eight.
    const soonest = isDayTrip(entry) ? UP + wayTo(entry) : 0;
    const mayBeShorter = isVisit(entry) && !keepsLength(entry);
    const minutes = lengthOf(entry);
    // What has been cut short already isn't cut again.
    const least = Math.min(minutes, (isSaid ? HALF : ENOUGH) * usualLength(entry));
    const cut =
      mayBeShorter && !isSaid ? Math.ceil(Math.max(least, minutes * share) / 5) * 5 : minutes;
    return {
      what: entry,
      at: entry.stop ? spotOf(entry.stop) : null,
      way: isDayTrip(entry) ? wayTo(entry) : undefined,
      minutes: cut,
      least: mayBeShorter ? least : minutes,
      windows: open.map(([from, to]) => [Math.max(from, soonest), to]),
      begins:
        wanted ?? (begins.size && line.includes(entry) && !entry.meal ? ANY : aboutItsHour(entry)),
      was: entry.from ?? undefined,
      // What is new there needn't push the others about to have its old hour.
      weight: wanted ? LIGHT : entry.meal ? 2 : 1,
      line: line.includes(entry) ? 0 : undefined,
    };
  };

  const said = [...begins.entries()].filter(([, hours]) => isHour(hours));
  const limits = {
    start: Math.max(
      Math.min(start, ...said.map(([, [from]]) => from)),
      isThere,
      ...entries.filter(isBehind).map(({ to }) => to! + INTO_TOWN),
    ),
    end: Math.min(leaves, Math.max(end, ...said.map(([one, [from]]) => from + lengthOf(one)))),
  };
  const inOrder = [...new Set([...line, ...ahead])].filter((one) => ahead.includes(one));
  const began = Math.max(limits.start, Math.min(...ahead.map(({ from }) => from ?? Infinity)));
  // Whole visits first, and nobody gets up earlier than planned without need.
  for (const share of [1, ENOUGH])
    for (const from of new Set([began < Infinity ? began : limits.start, limits.start])) {
      const items = inOrder.map((entry) => itemOf(entry, share));
      const found = schedule(items, { ...limits, start: from, began: from });
      if (!found) continue;
      const timed = found.items.map(({ what, from, to }) =>
        begins.has(what) && isHour(begins.get(what)!)
          ? setTo(what, from, to)
          : from === what.from && to === what.to
            ? what
            : entryAt(what, from, to),
      );
      const others = entries.filter((one) => !ahead.includes(one));
      return withEntries(day, [...others, ...timed], telling);
    }
  return null;
}
