import { schedule } from '../../planner/days/schedule';
import type { DayItem } from '../../planner/days/schedule.types';
import type { Window } from '../../planner/guide/openHours';
import type { DayEntry } from '../../trips/hours/dayEntries';
import { windowsOf } from '../../trips/hours/fitDay';
import { frameIn, knownPlace, spotOf } from '../../trips/hours/stopEntries';
import type { StoredDay } from '../../trips/trips';
import { inSteps, placed, wayOut } from './arrange';
import { askedOrder, askedWindows } from './askedHours';
import { beginsBy } from './beforeDinner';
import { limitsOf, type Limits } from './fitting';
import type { Work } from '../plan';

/** When people sit down to a meal, at the earliest and at the latest. */
const tables = { lunch: [690, 900], dinner: [1080, 1320] } as const;
/** So much earlier a visit may be, and so much a meal may shift. */
const [EARLIER, HUNGRY] = [150, 60];
const BACK = 960;

interface Options {
  earliest?: number;
  latest?: number;
  limits?: Limits;
  /** What stays behind the one at its own hour. */
  stays?: (entry: DayEntry) => boolean;
  /** So much a meal may shift. */
  hungry?: number;
}

function beginsAbout({ meal, from }: DayEntry, isOut: boolean, hungry: number): Window {
  if (!meal) return [from! - EARLIER, Infinity];
  const [first, last] = tables[meal];
  // Who is out of town for lunch has it on the way back.
  if (isOut && meal === 'lunch') return [Math.min(from!, first), Math.max(from!, BACK)];
  return [
    Math.min(from!, Math.max(first, from! - hungry)),
    Math.max(from!, Math.min(last, from! + hungry)),
  ];
}

const itemOf = (entry: DayEntry, windows: Window[]): DayItem<DayEntry> => ({
  what: entry,
  at: entry.stop ? spotOf(entry.stop) : null,
  way: wayOut(entry),
  minutes: entry.to! - entry.from!,
  windows,
});

/**
 * The entries of a day about one that stands at an hour of its own, in their order and as near as they
 * can be to where they were. Null when something would be closed.
 */
export function inSameOrder(
  day: StoredDay,
  entries: DayEntry[],
  fixed: DayEntry | null,
  { telling }: Work,
  {
    earliest = 0,
    latest: ends = Infinity,
    limits = limitsOf(day, telling),
    stays = () => false,
    hungry = HUNGRY,
  }: Options = {},
): DayEntry[] | null {
  const frame = frameIn(day.record.date, telling.month);
  const timed = entries
    .filter(({ from }) => from !== null)
    .sort((one, other) => one.from! - other.from!);
  const latest = beginsBy(day, fixed ? [...timed, fixed] : timed);
  const isOut = timed.some(({ stop }) => stop && knownPlace(stop)?.type === 'day_trip');
  const hoursFor = askedWindows(day);
  const items = timed.map((entry) => {
    const [first, last] = beginsAbout(entry, isOut, hungry);
    // What doesn't move needn't be open.
    const hours: Window[] = [...windowsOf(entry, frame), [entry.from!, entry.to!]];
    hours.sort(([one], [other]) => one - other);
    return {
      ...itemOf(entry, hoursFor(entry, hours)),
      line: 0,
      was: entry.from!,
      begins: [
        fixed && stays(entry) ? Math.max(first, fixed.from!) : first,
        Math.min(last, latest(entry)),
      ] as const,
    };
  });
  const own = fixed && {
    ...itemOf(fixed, [[fixed.from!, fixed.to!]]),
    begins: [fixed.from!, fixed.from!] as const,
  };
  const found = schedule<DayEntry>(own ? [...items, own] : items, {
    start: inSteps(Math.max(limits.start, earliest)),
    end: Math.min(limits.end, ends),
    began: Math.min(...timed.map(({ from }) => from!)),
  });
  const order = found?.items.map(placed);
  return order && askedOrder(day)(order)
    ? [...entries.filter(({ from }) => from === null), ...order]
    : null;
}
