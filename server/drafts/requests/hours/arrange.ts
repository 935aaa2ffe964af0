import { mealAt } from '../../../planner/days/chooseMeals';
import type { Meal } from '../../../planner/days/dayTask.types';
import { mealIn } from '../../../planner/days/mealTexts';
import { minutesBetween } from '../../../planner/guide/distance';
import type { Window } from '../../../planner/guide/openHours';
import { entryAt, type DayEntry } from '../../../trips/hours/dayEntries';
import { windowsOf } from '../../../trips/hours/fitDay';
import { frameIn, knownPlace, spotOf } from '../../../trips/hours/stopEntries';
import type { StoredDay } from '../../../trips/trips';
import { limitsOf, type Limits } from './fitting';
import type { Task } from '../plan';
import { sightOf } from '../words/sightsMeant';

/** Something that shall begin between two minutes of the day; the same twice is an hour that was said. */
export interface Wanted {
  entry: DayEntry;
  begins: Readonly<Window>;
}

const STEP = 5;
export const ALL_DAY: Window = [0, 2880];
/** When people sit down to a meal of which nobody has said the hour. */
const tables: Record<Meal, Window> = { lunch: [690, 870], dinner: [1110, 1290] };
/** So much a meal may shift for something else. */
const AROUND = 90;
/** What is new to a day is over by the evening, if it can be. */
const EVENING = 1110;
/** What it costs to come before something that was to be earlier, and each minute that a meal shifts. */
const [OVERTAKEN, HUNGRY] = [45, 2];
/** Nobody sits in the hotel while there is something to see. */
const IDLE = 3;
/** Enough for every order of a full day. */
const MOST_STEPS = 20_000;

/** How much of a visit is enough, before it closes and at all; at an hour that was said, half of it. */
const pace = [
  { least: 1, most: 1 },
  { least: 0.8, most: 1 },
  { least: 0.8, most: 0.8 },
];
const [MOST_OF_IT, HALF] = [0.8, 0.5];

const inSteps = (minutes: number) => Math.ceil(minutes / STEP) * STEP;

/** Lunch or dinner, at a table, in a food hall or wherever one likes. */
export function mealOf(entry: DayEntry): Meal | null {
  const sight = sightOf(entry);
  return mealIn(entry.html) ?? (sight && mealAt(sight));
}

interface Item {
  entry: DayEntry;
  /** Where it stood before; null for what is new or has a wish of its own. */
  was: number | null;
  least: number;
  most: number;
  open: Window[];
  begins: Readonly<Window>;
  isMeal: boolean;
}

interface Placed {
  item: Item;
  from: number;
  to: number;
}

function itemOf(
  { entry, begins }: Partial<Wanted> & Pick<Wanted, 'entry'>,
  open: Window[],
  { least, most }: (typeof pace)[number],
): Item {
  const { stop, from, to } = entry;
  const meal = mealOf(entry);
  const isTrip = !!stop && knownPlace(stop)?.type === 'day_trip';
  const isSet = !!stop?.booking || !!stop?.visit?.is_written || isTrip;
  const minutes = to! - from!;
  const isWhole = isSet || !!meal || !stop;
  const isAtHour = !!begins && begins[0] === begins[1];
  const [earliest, latest] = meal ? tables[meal] : ALL_DAY;
  const [first, last] = meal
    ? [Math.max(earliest, from! - AROUND), Math.min(latest, from! + AROUND)]
    : ALL_DAY;
  return {
    entry,
    open,
    was: begins ? null : from,
    begins: begins ?? (isSet ? [from!, from!] : [Math.min(first, from!), Math.max(last, from!)]),
    most: isWhole ? minutes : inSteps(minutes * most),
    least:
      minutes * (!stop || isTrip ? 1 : isAtHour ? (meal ? MOST_OF_IT : HALF) : isWhole ? 1 : least),
    isMeal: !!meal,
  };
}

/** The cheapest order in which all items have their time, or null. */
function bestOrder(items: Item[], { start, end }: Limits): Placed[] | null {
  const spots = items.map(({ entry }) => entry.stop && spotOf(entry.stop));
  const placeAt = (item: Item, earliest: number): Placed | null => {
    for (const [open, close] of item.open) {
      const from = inSteps(Math.max(open, earliest, item.begins[0]));
      const to = Math.min(from + item.most, close, end);
      if (from <= item.begins[1] && to - from >= item.least) return { item, from, to };
    }
    return null;
  };
  const costOf = ({ item, from, to }: Placed): number => {
    const { was, isMeal, most } = item;
    const late = was === null && item.begins === ALL_DAY ? Math.max(0, to - EVENING) : 0;
    const shift = was === null ? 0 : Math.abs(from - was) * (isMeal ? HUNGRY : 1);
    return shift + late + 2 * (most - (to - from));
  };
  const morning = Math.min(...items.map(({ entry }) => entry.from!));
  let best: { order: Placed[]; cost: number } | null = null;
  let steps = 0;
  const left = new Set(items.keys());
  const order: Placed[] = [];
  const step = (free: number, spot: number | null, cost: number) => {
    if (best && cost >= best.cost) return;
    if (!left.size) {
      best = { order: [...order], cost };
      return;
    }
    // What can't begin any more never will.
    if ([...left].some((at) => !placeAt(items[at]!, free))) return;
    for (const at of [...left]) {
      if (steps > MOST_STEPS) return;
      const item = items[at]!;
      const [here, there] = [spot === null ? null : spots[spot], spots[at]];
      const way = here && there ? minutesBetween(here, there) : 0;
      const soonest = placeAt(item, free + way);
      if (!soonest) continue;
      const { was } = item;
      const usual = was === null ? null : placeAt(item, Math.max(was, free + way));
      const overtaken = [...left].filter((one) => was !== null && (items[one]!.was ?? was) < was);
      const tries = usual && usual.from !== soonest.from ? [usual, soonest] : [soonest];
      left.delete(at);
      for (const placed of tries) {
        steps += 1;
        order.push(placed);
        const idle = order.length === 1 ? IDLE * Math.max(0, placed.from - morning) : 0;
        const more = costOf(placed) + idle + way + overtaken.length * OVERTAKEN;
        step(placed.to, spots[at] ? at : spot, cost + more);
        order.pop();
      }
      left.add(at);
    }
  };
  step(start, null, 0);
  return (best as { order: Placed[] } | null)?.order ?? null;
}

/**
 * The entries of a day with some of them at the hours that are wanted, and all others as near as they
 * can be to where they were. Nothing is left out: null when the day has no room for all of them.
 */
export function arrange(
  day: StoredDay,
  entries: DayEntry[],
  wanted: Wanted[],
  { telling }: Pick<Task, 'telling'>,
  limits: Limits = limitsOf(day, telling),
): DayEntry[] | null {
  const frame = frameIn(day.record.date, telling.month);
  const timed = entries.filter(({ from }) => from !== null);
  const all = [...timed.map((entry) => ({ entry })), ...wanted].sort(
    (one, other) => one.entry.from! - other.entry.from!,
  );
  for (const part of pace) {
    const items = all.map((one) => itemOf(one, windowsOf(one.entry, frame), part));
    const begun = Math.min(...all.map(({ entry }) => entry.from!));
    // Nobody gets up earlier than planned without need.
    const order =
      (begun > limits.start && bestOrder(items, { ...limits, start: begun })) ||
      bestOrder(items, limits);
    if (!order) continue;
    const done = order.map(({ item: { entry }, from, to }) =>
      from === entry.from && to === entry.to ? entry : entryAt(entry, from, to),
    );
    return [...entries.filter(({ from }) => from === null), ...done];
  }
  return null;
}

/** The same at an hour that the traveller has set, so that it stays there. */
export function setTo(entry: DayEntry, from: number): DayEntry {
  const to = from + (entry.to ?? from) - (entry.from ?? from);
  const { stop } = entry;
  const visit = { ...stop?.visit, from, to, is_written: true };
  return entryAt({ ...entry, stop: stop && { ...stop, visit } }, from, to);
}
