import type { Meal } from '../../planner/days/dayTask.types';
import type { DayItem, TimedItem } from '../../planner/days/schedule.types';
import { schedule } from '../../planner/days/schedule';
import type { Window } from '../../planner/guide/openHours';
import { entriesOf, isSame, keepsLength, type DayEntry } from '../../trips/hours/dayEntries';
import type { StoredDay } from '../../trips/trips';
import type { Work } from '../plan';
import { askedOrder } from './askedHours';
import { beginsBy, hasSlipped } from './beforeDinner';
import {
  aboutWhereItWas,
  ALL_DAY,
  inSteps,
  itemOf,
  openOn,
  placed,
  seatedAbout,
  tables,
  timed,
} from './dayItems';
import { limitsOf, type Limits } from './fitting';
import { mealOf } from './mealOf';
import { withMealsInTime } from './mealsInTime';
import { noticed } from './noticed';
import { isAtSetHour, isCruise, isDayTrip, isSet, mayBeShorter } from './whatStays';
import { wholeVisits } from './wholeVisits';
import { scheduleAs, type Wish } from './wishedOrder';

/** Something that shall begin between two minutes of the day; the same twice is an hour that was said. */
export interface Wanted {
  entry: DayEntry;
  begins: Readonly<Window>;
  /** How it shall stand among the others. */
  order?: Wish;
}

/** So much a meal may shift for something else. */
const AROUND: Record<Meal, number> = { lunch: 120, dinner: 150 };

/** How much of a visit is enough, before it closes and at all; at an hour that was said, half of it. */
interface Pace {
  least: number;
  most: number;
  /** The most of what begins at an hour that was said. */
  atHour?: number;
}

const pace: Pace[] = [
  { least: 1, most: 1 },
  { least: 0.8, most: 1 },
  { least: 0.8, most: 0.8 },
];
/** So little nobody minds that others do for something, and so much less of it is worth a shorter visit. */
const [CALM, WORTH] = [90, 60];
const [MOST_OF_IT, HALF] = [0.8, 0.5];
/** Who has tickets for two would rather leave the next museum when it closes than not go, or theirs for lunch. */
const hurried: Pace[] = [
  { least: 0.7, most: 1 },
  { least: 0.7, most: 0.7 },
  { least: 0.7, most: 0.7, atHour: MOST_OF_IT },
];

/** When an entry that nobody has asked to move may begin. */
function aboutItsHour(entry: DayEntry, latest: number): Window {
  const [from, meal] = [entry.from!, mealOf(entry)];
  if (isAtSetHour(entry)) return [from, from];
  return meal ? seatedAbout(from, meal, AROUND[meal]) : [0, latest];
}

function itemFor(
  { entry, begins, order }: Partial<Wanted> & Pick<Wanted, 'entry'>,
  open: ReturnType<typeof openOn>,
  { least, most, atHour = 1 }: Pace,
  latest: number,
): DayItem<DayEntry> {
  const isMeal = !!mealOf(entry);
  const isAtHour = !!begins && begins[0] === begins[1];
  const item = itemOf(entry, open(entry, (isAtHour || !!order) && isCruise(entry)));
  const isWhole = !entry.stop || isDayTrip(entry) || isCruise(entry) || keepsLength(entry);
  const usual = mayBeShorter(entry) ? least : 1;
  const enough = isAtHour ? (isMeal ? MOST_OF_IT : HALF) : usual;
  const share = isAtHour && !isMeal && !isWhole ? atHour : mayBeShorter(entry) ? most : 1;
  return {
    ...item,
    minutes: share < 1 ? inSteps(item.minutes * share) : item.minutes,
    least: item.minutes * (isWhole ? 1 : enough),
    ...(begins
      ? { begins: begins === ALL_DAY ? undefined : begins }
      : aboutWhereItWas(entry, aboutItsHour(entry, latest))),
  };
}

/** What comes so much later than the first visit stays at its hour, unless the morning is empty until then. */
const [LATER, LATE] = [60, 660];

/** When a day begins whose first visit is wanted later: nobody hurries the next one for that. */
function beganWithout(others: DayEntry[], wanted: Wanted[]): number | null {
  const [next] = others;
  if (!next || !wanted.length || mealOf(next) || next.from! > LATE) return null;
  const from = next.from!;
  const isLater = wanted.every(
    ({ entry, begins, order }) => !order && entry.from! <= from - LATER && begins[0] > from,
  );
  return isLater ? from : null;
}

interface Best {
  order: DayEntry[];
  cost: number;
}

/** What is to be arranged on a day, and how its items get their hours from a minute on. */
interface Task {
  others: DayEntry[];
  wanted: Wanted[];
  open: ReturnType<typeof openOn>;
  limits: Limits;
  /** When the day began, and when it can begin. */
  began: number;
  start: number;
  timedAs: (items: DayItem<DayEntry>[], from: number) => TimedItem<DayEntry>[] | null;
}

/** How items get their hours: in the order that somebody has asked for before, or now. */
function timing(day: StoredDay, wanted: Wanted[], limits: Limits, began: number): Task['timedAs'] {
  const isInOrder = askedOrder(day);
  const wish = wanted.find(({ order }) => order)?.order;
  const inOrder: Wish = (order) => (isInOrder(order) ? (wish ? wish(order) : 0) : null);
  return (items, from) => {
    const own = { ...limits, start: from, began };
    const usual = wish ? null : schedule(items, own);
    const isAsked = !usual || isInOrder(usual.items.map(({ what }) => what));
    const found = wish || !isAsked ? scheduleAs(items, own, inOrder) : usual;
    return found && withMealsInTime(found.items, own);
  };
}

/** The order that the others notice the least, in whole visits or, where it's worth it, in shorter ones. */
function bestOf(
  { others, wanted, open, limits, began, start, timedAs }: Task,
  latestOf: (entry: DayEntry) => number,
  isOut: (order: DayEntry[]) => boolean,
): Best | null {
  const asked = wanted.map(({ entry }) => entry);
  // Hours that are kept free are no ticket.
  const hasHour = wanted.some(
    ({ entry, begins: [first, last] }) => entry.is !== 'note' && first === last,
  );
  const all = inTurn(others, wanted);
  let best: Best | null = null;
  for (const part of hasHour ? [...pace, ...hurried] : pace) {
    // Who leaves a museum a little earlier needn't turn the day round.
    if (best && (best.cost <= CALM || part.most < 1 || hurried.includes(part))) break;
    const items = all.map((one) => itemFor(one, open, part, latestOf(one.entry)));
    // Nobody gets up earlier than planned without need.
    const found = (began > start && timedAs(items, began)) || timedAs(items, start);
    const order =
      found &&
      wholeVisits(found.map(placed), [...others, ...asked.filter(isSet)], open, limits.end);
    if (!order || isOut(order)) continue;
    const cost = noticed(others, order, asked);
    if (cost < (best?.cost ?? Infinity) - WORTH) best = { order, cost };
  }
  return best;
}

/** All of a day, and what is wanted among it, by the hours that they had. */
const inTurn = (others: DayEntry[], wanted: Wanted[]) =>
  [...others.map((entry) => ({ entry })), ...wanted].sort(
    (one, other) => one.entry.from! - other.entry.from!,
  );

const isEarlyDinner = ({ entry, begins: [first, last] }: Wanted) =>
  mealOf(entry) === 'dinner' && first === last && first < tables.dinner[0];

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
  const others = timed(entries);
  const all = inTurn(others, wanted).map(({ entry }) => entry);
  const began = beganWithout(others, wanted) ?? Math.min(...all.map(({ from }) => from!));
  const timedAs = timing(day, wanted, limits, began);
  const start = inSteps(limits.start);
  const task = { others, wanted, open: openOn(day, telling), limits, began, start, timedAs };
  // What is asked for may be seen whenever that is wanted.
  const stood = entriesOf(day).filter(
    (one) => !wanted.some(({ entry }) => entry.stop && isSame(entry, one)),
  );
  const usual = bestOf(task, beginsBy(day, all), (one) => hasSlipped(stood, one));
  const never = () => false;
  // Who has dinner at five has the evening for what there is little time for before.
  const late = wanted.some(isEarlyDinner) ? bestOf(task, () => Infinity, never) : null;
  const isLate = !!late && late.cost + WORTH < (usual?.cost ?? Infinity);
  const best = isLate ? late : usual;
  return best && [...entries.filter(({ from }) => from === null), ...best.order];
}
