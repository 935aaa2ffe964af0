import { isBetweenMeals, mealAt } from '../../planner/days/chooseMeals';
import type { Meal } from '../../planner/days/dayTask.types';
import { schedule } from '../../planner/days/schedule';
import type { DayItem, DayLimits, TimedItem } from '../../planner/days/schedule.types';
import type { DayFrame, Window } from '../../planner/guide/openHours';
import {
  entriesOf,
  entryAt,
  isSame,
  keepsLength,
  type DayEntry,
} from '../../trips/hours/dayEntries';
import { windowsOf } from '../../trips/hours/fitDay';
import { frameIn, knownPlace, spotOf } from '../../trips/hours/stopEntries';
import type { StoredDay } from '../../trips/trips';
import { askedOrder, askedWindows } from './askedHours';
import { beginsBy, hasSlipped } from './beforeDinner';
import { limitsOf, type Limits } from './fitting';
import { scheduleAs, type Wish } from './wishedOrder';
import { wholeVisits } from './wholeVisits';
import { noticed } from './noticed';
import type { Work } from '../plan';
import { sightOf } from '../sightOf';

/** Something that shall begin between two minutes of the day; the same twice is an hour that was said. */
export interface Wanted {
  entry: DayEntry;
  begins: Readonly<Window>;
  /** How it shall stand among the others. */
  order?: Wish;
}

const [STEP, QUARTER] = [5, 15];
export const ALL_DAY: Window = [0, 2880];
/** When people sit down to a meal of which nobody has said the hour. */
const tables: Record<Meal, Window> = { lunch: [690, 870], dinner: [1110, 1290] };
/** So much a meal may shift for something else, and what each minute of that costs. */
const [AROUND, HUNGRY] = [120, 2];

/** How much of a visit is enough, before it closes and at all; at an hour that was said, half of it. */
const pace = [
  { least: 1, most: 1 },
  { least: 0.8, most: 1 },
  { least: 0.8, most: 0.8 },
];
/** So little nobody minds that others do for something, and so much less of it is worth a shorter visit. */
const [CALM, WORTH] = [90, 60];
/** Who has tickets for two would rather leave the next museum when it closes than not go. */
const hurried = [
  { least: 0.7, most: 1 },
  { least: 0.7, most: 0.7 },
];
const [MOST_OF_IT, HALF] = [0.8, 0.5];

export const inSteps = (minutes: number) => Math.ceil(minutes / STEP) * STEP;

/** Who goes through a food hall in the afternoon doesn't have dinner there. */
const [FIRST_LUNCH, EVENING] = [660, 960];

/** Lunch or dinner, at a table, in a food hall or wherever one likes. */
export function mealOf(entry: DayEntry): Meal | null {
  const sight = sightOf(entry);
  const meal = entry.meal ?? (sight && mealAt(sight));
  const { from } = entry;
  if (!sight || !meal || from === null) return meal;
  if (from < FIRST_LUNCH || isBetweenMeals(from)) return null;
  return from < EVENING ? 'lunch' : 'dinner';
}

export const isDayTrip = ({ stop }: DayEntry) => !!stop && knownPlace(stop)?.type === 'day_trip';

/** The way out of town and back, which a train makes shorter than the map tells. */
export const wayOut = (entry: DayEntry): number | undefined =>
  isDayTrip(entry) ? entry.stop!.visit?.way : undefined;

/** Whether something stays at its hour, whatever changes around it. */
export const isAtSetHour = (entry: DayEntry): boolean =>
  !!entry.stop?.booking ||
  !!entry.stop?.visit?.is_written ||
  isDayTrip(entry) ||
  (entry.is === 'meal' && !!entry.isSet);

/** When an entry that nobody has asked to move may begin. */
function aboutItsHour(entry: DayEntry, isSet: boolean): Window | undefined {
  const from = entry.from!;
  if (isSet) return [from, from];
  const meal = mealOf(entry);
  if (!meal) return undefined;
  const [earliest, latest] = tables[meal];
  return [
    Math.min(from, Math.max(earliest, from - AROUND)),
    Math.max(from, Math.min(latest, from + AROUND)),
  ];
}

/** Nobody leaves a boat halfway, whenever its pier closes. */
const aboard = (windows: Window[], from: number, minutes: number) =>
  windows.map(([open, close]): Window =>
    open <= from && from < close ? [open, Math.max(close, from + minutes)] : [open, close],
  );

function itemOf(
  { entry, begins }: Partial<Wanted> & Pick<Wanted, 'entry'>,
  day: DayFrame,
  { least, most }: (typeof pace)[number],
  latest: number,
): DayItem<DayEntry> {
  const { stop, from, to } = entry;
  const isMeal = !!mealOf(entry);
  const isSet = isAtSetHour(entry);
  const isAsLong = keepsLength(entry);
  const minutes = to! - from!;
  const isWhole = isSet || isMeal || isAsLong || !stop;
  const isAtHour = !!begins && begins[0] === begins[1];
  const isCruise = sightOf(entry)?.kind === 'cruise';
  const open = windowsOf(entry, day);
  const enough =
    !stop || isDayTrip(entry) || isCruise || isAsLong
      ? 1
      : isAtHour
        ? isMeal
          ? MOST_OF_IT
          : HALF
        : isWhole
          ? 1
          : least;
  return {
    what: entry,
    at: stop ? spotOf(stop) : null,
    way: wayOut(entry),
    minutes: isWhole ? minutes : inSteps(minutes * most),
    least: minutes * enough,
    windows: isCruise && isAtHour ? aboard(open, begins[0], minutes) : open,
    ...(begins
      ? { begins: begins === ALL_DAY ? undefined : begins }
      : {
          was: from!,
          weight: isMeal ? HUNGRY : 1,
          begins: aboutItsHour(entry, isSet) ?? [0, latest],
        }),
  };
}

/** The same order with the meals nearer to their hours, where that costs the others less. */
function withMealsInTime(items: TimedItem<DayEntry>[], limits: DayLimits): TimedItem<DayEntry>[] {
  const inOrder = (all: DayItem<DayEntry>[]) =>
    schedule(
      all.map((one) => ({ ...one, line: 0 })),
      limits,
    );
  let best = inOrder(items);
  if (!best) return items;
  for (const { what, was, from } of best.items.filter((one) => mealOf(one.what) && !!one.was))
    for (let hour = from + QUARTER; hour <= was!; hour += QUARTER) {
      const later = best.items.map((one) =>
        one.what === what ? { ...one, begins: [hour, hour] as const } : one,
      );
      const other = inOrder(later);
      if (other && other.cost < best.cost) best = other;
    }
  return best.items;
}

/** What comes so much later than the first visit stays at its hour, unless the morning is empty until then. */
const [LATER, LATE] = [60, 660];

/** When a day begins whose first visit is wanted later: nobody hurries the next one for that. */
function beganWithout(others: DayEntry[], wanted: Wanted[]): number | null {
  const next = others.toSorted((one, other) => one.from! - other.from!)[0];
  if (!next || !wanted.length || mealOf(next) || next.from! > LATE) return null;
  const from = next.from!;
  const isLater = wanted.every(
    ({ entry, begins, order }) => !order && entry.from! <= from - LATER && begins[0] > from,
  );
  return isLater ? from : null;
}

/**
 * The entries of a day with some of them at the hours that are wanted, and all others as near as they
 * can be to where they were. Nothing is left out: null when the day has no room for all of them.
 */
export function arrange(
  day: StoredDay,
  entries: DayEntry[],
  wanted: Wanted[],
  { telling }: Pick<Work, 'telling'>,
  limits: Limits = limitsOf(day, telling),
): DayEntry[] | null {
  const frame = frameIn(day.record.date, telling.month);
  const timed = entries.filter(({ from }) => from !== null);
  const all = [...timed.map((entry) => ({ entry })), ...wanted].sort(
    (one, other) => one.entry.from! - other.entry.from!,
  );
  const began = beganWithout(timed, wanted) ?? Math.min(...all.map(({ entry }) => entry.from!));
  const start = inSteps(limits.start);
  const [hoursFor, isInOrder] = [askedWindows(day), askedOrder(day)];
  const latest = beginsBy(
    day,
    all.map(({ entry }) => entry),
  );
  // What is asked for may be seen whenever that is wanted.
  const stood = entriesOf(day).filter(
    (one) => !wanted.some(({ entry }) => entry.stop && isSame(entry, one)),
  );
  const wish = wanted.find(({ order }) => order)?.order;
  const timedAs = (items: DayItem<DayEntry>[], from: number) => {
    const own = { ...limits, start: from, began };
    const usual = wish ? null : schedule(items, own);
    const isAsked = !usual || isInOrder(usual.items.map(({ what }) => what));
    const inOrder = wish ?? ((order: DayEntry[]) => (isInOrder(order) ? 0 : null));
    const found = wish || !isAsked ? scheduleAs(items, own, inOrder) : usual;
    return found && withMealsInTime(found.items, own);
  };
  const openFor = (entry: DayEntry) => hoursFor(entry, windowsOf(entry, frame));
  const asked = wanted.map(({ entry }) => entry);
  // Hours that are kept free are no ticket.
  const hasHour = wanted.some(
    ({ entry, begins: [first, last] }) => entry.is !== 'note' && first === last,
  );
  let best: { order: DayEntry[]; cost: number } | null = null;
  for (const part of hasHour ? [...pace, ...hurried] : pace) {
    // Who leaves a museum a little earlier needn't turn the day round.
    if (best && (best.cost <= CALM || part.most < 1 || hurried.includes(part))) break;
    const items = all.map((one) => {
      const item = itemOf(one, frame, part, latest(one.entry));
      return { ...item, windows: hoursFor(one.entry, item.windows) };
    });
    // Nobody gets up earlier than planned without need.
    const found = (began > start && timedAs(items, began)) || timedAs(items, start);
    const order = found && wholeVisits(found.map(placed), timed, openFor);
    if (!order || hasSlipped(stood, order)) continue;
    const cost = noticed(timed, order, asked);
    if (cost < (best?.cost ?? Infinity) - WORTH) best = { order, cost };
  }
  return best && [...entries.filter(({ from }) => from === null), ...best.order];
}

/** The entry of an item at its hour. */
export const placed = ({ what, from, to }: { what: DayEntry; from: number; to: number }) =>
  from === what.from && to === what.to ? what : entryAt(what, from, to);

/** The same at an hour that the traveller has set, so that it stays there. */
export function setTo(entry: DayEntry, from: number): DayEntry {
  const to = from + (entry.to ?? from) - (entry.from ?? from);
  if (entry.is === 'meal') return { ...entryAt(entry, from, to), isSet: true };
  if (entry.is !== 'stop') return entryAt(entry, from, to);
  const visit = { ...entry.stop.visit, from, to, is_written: true };
  return entryAt({ ...entry, stop: { ...entry.stop, visit } }, from, to);
}
