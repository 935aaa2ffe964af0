import { schedule } from '../../planner/days/schedule';
import type { Window } from '../../planner/guide/openHours';
import { entriesOf, isSame, type DayEntry } from '../../trips/hours/dayEntries';
import { knownPlace } from '../../trips/hours/stopEntries';
import type { StoredDay } from '../../trips/trips';
import { isJourney, type Plan, type Work } from '../plan';
import { arrange } from './arrange';
import { isNightly } from './beforeDinner';
import {
  ALL_DAY,
  inLine,
  inSteps,
  itemOf,
  lengthOf,
  openOn,
  placed,
  seatedAbout,
  timed,
} from './dayItems';
import { limitsOf } from './fitting';
import { mealOf } from './mealOf';
import { noticed } from './noticed';
import { isSet } from './whatStays';

/** So many minutes others may shift for something new, where no gap is long enough. */
const ABOUT = 45;
/** Who begins later than that has the morning free. */
const LATE = 630;
const [NOON, TONIGHT, EVENING] = [720, 1080, 1110];
/** Each minute later costs as much as so much more of a way. */
const LATER = 0.1;

/** The entries of a day with something new, and how many minutes of way and of other hours it costs. */
export interface Filled {
  entries: DayEntry[];
  cost: number;
}

/** What it costs a day to be longer for something new, most of all in the evening. */
const lateness = (entry: DayEntry) =>
  entry.from! * LATER + (isNightly(entry) ? 0 : Math.max(0, entry.to! - EVENING));

/** When something may begin: after dinner only what is there for the night, or asked for then. */
function untilDinner(entry: DayEntry, others: DayEntry[], [from, to]: Readonly<Window>): Window {
  const dinner = others.find((one) => mealOf(one) === 'dinner')?.from ?? Infinity;
  return [from, isNightly(entry) || from >= TONIGHT ? to : Math.min(to, dinner - 1)];
}

/** Something new in a gap of a day, or with all others at most a little earlier or later. */
export function inGap(
  day: StoredDay,
  entry: DayEntry,
  { telling }: Pick<Work, 'telling'>,
  /** Between which it shall begin. */
  begins: Readonly<Window> = ALL_DAY,
): Filled | null {
  const [open, others] = [openOn(day, telling), timed(entriesOf(day))];
  const { start, end } = limitsOf(day, telling);
  const began = Math.max(start, others[0]?.from ?? 0);
  // Who wants something in the morning gets up for it.
  const isEarly = begins !== ALL_DAY && begins[0] < began;
  const hasMorning = isEarly || (began >= LATE && !isJourney(day));
  const own = itemOf(entry, open(entry));
  const about = (slack: number) =>
    others.map((one) => {
      const [by, meal] = [isSet(one) ? 0 : slack, mealOf(one)];
      const begins = meal
        ? seatedAbout(one.from!, meal, by)
        : ([one.from! - by, one.from! + by] as const);
      return inLine(one, open(one), begins);
    });
  const [first, last] = untilDinner(entry, others, begins);
  const parts: Window[] = [
    [first, Math.min(last, NOON)],
    [Math.max(first, NOON), last],
  ];
  for (const slack of [0, ABOUT])
    for (const from of hasMorning ? [began, start] : [began]) {
      const limits = { start: inSteps(from), end, began };
      const items = about(slack);
      const found = parts
        .filter(([one, other]) => one <= other)
        .flatMap((part) => schedule<DayEntry>([...items, { ...own, begins: part }], limits) ?? [])
        .map((each) => {
          const { from: hour, to } = each.items.find(({ what }) => what === entry)!;
          return { ...each, cost: each.cost + lateness({ ...entry, from: hour, to }) };
        })
        .sort((one, other) => one.cost - other.cost)[0];
      if (!found) continue;
      const before = others.length ? schedule<DayEntry>(items, limits) : null;
      return {
        entries: [...entriesOf(day).filter((one) => one.from === null), ...found.items.map(placed)],
        cost: found.cost - (before?.cost ?? 0),
      };
    }
  return null;
}

/** So many minutes less nobody minds at a visit. */
const LESS = 15;

/** On which side of each meal something stands. */
const sidesOf = (entry: DayEntry, all: DayEntry[]) =>
  all.flatMap((one) => (one.meal ? one.from! < entry.from! : [])).join();

/** Something new between others that change places, each about as long as it was and on its side of the meals. */
export function betweenOthers(
  day: StoredDay,
  entry: DayEntry,
  task: Pick<Work, 'telling'>,
  /** Between which it shall begin. */
  begins: Readonly<Window> = ALL_DAY,
): Filled | null {
  const others = entriesOf(day);
  const until = untilDinner(entry, others, begins);
  const arranged = (own: Readonly<Window>) => arrange(day, others, [{ entry, begins: own }], task);
  const isIn = (all: DayEntry[]) =>
    all.every((one) => one.stop !== entry.stop || one.from! <= until[1]);
  const free = arranged(begins);
  const entries = free && !isIn(free) ? arranged(until) : free;
  if (!entries) return null;
  let cost = lateness(entries.find((one) => one.stop === entry.stop)!);
  for (const old of timed(others)) {
    const now = entries.find((one) => isSame(one, old))!;
    const by = Math.abs(now.from! - old.from!);
    const less = old.to! - old.from! - (now.to! - now.from!);
    const isMoved = mealOf(old) ? by > ABOUT : sidesOf(now, entries) !== sidesOf(old, others);
    if (less > LESS || isMoved) return null;
    cost += by + less;
  }
  return { entries, cost };
}

/** All others stay where they are. */
const isGap = ({ entries }: Filled, day: StoredDay) =>
  entriesOf(day).every((one) => entries.some((now) => now.from === one.from && isSame(now, one)));

/** Something new in the hours that something else has left: all others stay in their order, and move if it takes longer. */
export function inItsHours(
  day: StoredDay,
  entry: DayEntry,
  task: Pick<Work, 'telling'>,
  hours: Readonly<Window> = ALL_DAY,
): Filled | null {
  const gap = inGap(day, entry, task, hours);
  if (gap) return gap;
  const others = entriesOf(day);
  const usual = limitsOf(day, task.telling);
  // On the day they arrive, they were there by then for what has gone.
  const start = hours === ALL_DAY ? usual.start : Math.min(usual.start, hours[0]);
  const entries = arrange(day, others, [{ entry, begins: hours }], task, { ...usual, start });
  const visits = (all: DayEntry[]) =>
    timed(all).filter((one) => !mealOf(one) && one.stop !== entry.stop);
  const isInOrder = (all: DayEntry[]) =>
    visits(all).every((one, at) => isSame(one, visits(others)[at]!));
  return entries && isInOrder(entries) ? { entries, cost: noticed(others, entries) } : null;
}

/** Something new in a gap of a day, for which nothing else moves. */
export function gapFor(...all: Parameters<typeof inGap>): Filled | null {
  const gap = inGap(...all);
  return gap && isGap(gap, all[0]) ? gap : null;
}

/**
 * Something new where a day has time for it while it is open. Nothing else is cut short or goes, and what one
 * sees before lunch or dinner is still seen before. Null: there is no such time.
 */
export function roomFor(...all: Parameters<typeof inGap>): Filled | null {
  const gap = inGap(...all);
  if (gap && isGap(gap, all[0])) return gap;
  const turned = betweenOthers(...all);
  return gap && turned ? (gap.cost <= turned.cost ? gap : turned) : (gap ?? turned);
}

/** So many sights are enough for a day, and so much longer a way to another one is worth it. */
export const ENOUGH = 5;
const [ONE_MORE, A_GLANCE] = [60, 30];

/** How many sights a day has; a glance at a square is none, nor is a coffee. */
export const sightsOn = (day: StoredDay): number =>
  entriesOf(day).filter(
    (one) =>
      one.stop &&
      !mealOf(one) &&
      lengthOf(one) >= A_GLANCE &&
      knownPlace(one.stop)?.type !== 'restaurant',
  ).length;

/** Who sleeps in, is done early or has some hours off wants no more than that of such a day. */
const isShortened = ({ content: { asked = {} } }: StoredDay): boolean =>
  asked.begins !== undefined || asked.ends !== undefined || !!asked.free?.length;

/** What a day holds already, as a longer way to another one is worth it. */
export const fullness = (day: StoredDay): number =>
  entriesOf(day).reduce((sum, one) => sum + lengthOf(one), 0) / 10 +
  (sightsOn(day) < ENOUGH && !isShortened(day) ? 0 : ONE_MORE);

/** The day of a plan, among some of them, that has room for something at the least cost. */
export const cheapestOf = <Way extends { cost: number }>(
  { days }: Plan,
  some: number[],
  room: (day: StoredDay) => Way | null,
): (Way & { at: number }) | null =>
  some
    .flatMap((at) => {
      const way = room(days[at]!);
      return way ? [{ ...way, at, cost: way.cost + fullness(days[at]!) }] : [];
    })
    .sort((one, other) => one.cost - other.cost)[0] ?? null;
