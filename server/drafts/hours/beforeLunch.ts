import type { Window } from '../../planner/guide/openHours';
import { entriesOf, isSame, isUnmoved, type DayEntry } from '../../trips/hours/dayEntries';
import type { StoredDay } from '../../trips/trips';
import { arrange, type Wanted } from './arrange';
import { askedOn } from './askedHours';
import { mealOf } from './mealOf';
import { firstHour, timed } from './dayItems';
import { withEntries } from './fitting';
import { lastVisit } from './lastVisit';
import { leastNoticed } from './noticed';
import { REST, waitForDinner } from './restBefore';
import { canGo, isSet } from './whatStays';
import { withoutNewHoles } from './withoutHole';
import type { Work } from '../plan';

const WAY = 20;
/** So long nobody waits for lunch. */
const HUNGRY = 60;

/** The day with what stands behind a later lunch before it, where the morning would be empty for as long. */
export function withFullMorning(
  task: Work,
  old: StoredDay,
  day: StoredDay,
  /** So much later lunch may be for that. */
  later = 0,
): StoredDay {
  const entries = timed(entriesOf(day));
  const at = entries.findIndex((entry) => mealOf(entry) === 'lunch');
  const [before, lunch, next] = [entries[at - 1], entries[at], entries[at + 1]];
  if (!before || !lunch || !next?.stop || mealOf(next)) return day;
  const latest = lunch.from! + later - (next.to! - next.from!);
  if (isSet(next) || latest - before.to! < WAY) return day;
  // All others stay where they were before.
  const others = entriesOf(old).filter((one) => !isSame(one, next) && !isSame(one, lunch));
  const wanted = [
    { entry: next, begins: [before.to!, latest] },
    { entry: lunch, begins: [lunch.from!, lunch.from! + later] },
  ] as const;
  const order = arrange(old, others, [...wanted], task);
  const isStill = others.every((one) => order?.some((now) => isUnmoved(one, now)));
  // An empty afternoon is no better than an empty morning.
  const isWorse =
    !!order && waitForDinner(order) > Math.max(REST + HUNGRY, lunch.from! - before.to!);
  return order && isStill && !isWorse ? withEntries(day, order, task.telling) : day;
}

const minutesSeen = (entries: DayEntry[]) =>
  entries.reduce(
    (sum, one) => sum + (one.from === null || mealOf(one) ? 0 : one.to! - one.from),
    0,
  );

const EVENING = 1110;
/** How much there is to see, and less of it for each minute of the evening that it takes. */
const worthOf = (entries: DayEntry[]) =>
  minutesSeen(entries) - Math.max(0, lastVisit(entries) - EVENING);

/** The entries of a day with something at another hour, and each other visit in turn at the one that it has left. */
function* withOthersThen(
  task: Work,
  day: StoredDay,
  wanted: Wanted,
  then: Readonly<Window>,
): Generator<DayEntry[]> {
  const others = entriesOf(day).filter((one) => !isSame(one, wanted.entry));
  for (const entry of others.filter((one) => canGo(one) && !isSet(one))) {
    const left = others.filter((one) => one !== entry);
    const order = arrange(day, left, [wanted, { entry, begins: then }], task);
    if (order) yield order;
  }
}

/**
 * The day with another visit at the hour of its first one, which has moved behind lunch: nobody waits for lunch
 * while the others are cut short, or seen at night. Null where that leaves no more time for them.
 */
export function withOtherFirst(
  task: Work,
  day: StoredDay,
  old: DayEntry,
  moved: StoredDay,
  /** So many minutes more it has to be. */
  worth = 1,
): StoredDay | null {
  const now = timed(entriesOf(moved));
  const entry = now.find((one) => isSame(one, old));
  const isEmpty = !!now[0] && mealOf(now[0]) === 'lunch' && now[0].from! - old.from! >= HUNGRY;
  if (!entry || !isEmpty) return null;
  let [best, most] = [null as DayEntry[] | null, worthOf(now) + worth - 1];
  const then = [old.from!, old.from! + WAY] as const;
  for (const order of withOthersThen(
    task,
    day,
    { entry, begins: [entry.from!, entry.from!] },
    then,
  ))
    if (worthOf(order) > most) [best, most] = [order, worthOf(order)];
  return best && withEntries(day, best, task.telling);
}

/** So long nobody has no plans before lunch, and so much longer than before it is worth another order. */
const [EMPTY, MORE] = [150, 30];

/** The longest time without plans from when a day began until lunch. */
function waitBefore(entries: DayEntry[], began: number): number {
  const lunch = entries.findIndex((one) => mealOf(one) === 'lunch');
  const waits = entries
    .slice(0, lunch + 1)
    .map(({ from }, at) => from! - (entries[at - 1]?.to ?? began));
  return Math.max(0, ...waits);
}

/** The day with a visit of its afternoon in the morning that another one has left empty, which is after lunch now. */
export function withOtherBefore(
  task: Work,
  day: StoredDay,
  old: DayEntry,
  moved: StoredDay,
): StoredDay {
  const [before, now] = [day, moved].map((one) => timed(entriesOf(one))) as [
    DayEntry[],
    DayEntry[],
  ];
  const waitOn = (entries: DayEntry[]) => waitBefore(timed(entries), firstHour(before));
  const entry = now.find((one) => isSame(one, old));
  const lunch = now.find((one) => mealOf(one) === 'lunch');
  const isEmpty = waitOn(now) >= Math.max(EMPTY, waitOn(before) + MORE);
  if (!isEmpty || !entry || !lunch || old.from! > lunch.from! || entry.from! < lunch.from!)
    return moved;
  const wanted = { entry, begins: [lunch.to!, Math.max(lunch.to!, entry.from!)] } as const;
  const orders = withOthersThen(task, day, wanted, [old.from!, lunch.from!]);
  const order = leastNoticed(
    entriesOf(day),
    [...orders].filter((one) => waitOn(one) < EMPTY),
  );
  return order ? withEntries(day, order, task.telling) : moved;
}

const A_WAIT = 120;

/** The longest time between two things of a day, before dinner. */
const longestWait = (entries: DayEntry[]) =>
  Math.max(
    0,
    ...timed(entries).map((one, at, all) =>
      at && mealOf(one) !== 'dinner' ? one.from! - all[at - 1]!.to! : 0,
    ),
  );

/** The longest hole of a day until lunch, and since when there is nothing. */
function holeBefore(now: DayEntry[], start: number) {
  const lunch = now.findIndex((one) => mealOf(one) === 'lunch');
  return now
    .slice(0, lunch + 1)
    .map((next, at) => ({ next, at, began: now[at - 1]?.to ?? start }))
    .sort((one, other) => other.next.from! - other.began - (one.next.from! - one.began))[0];
}

/**
 * A changed day with a visit of its afternoon in the morning, which would be empty since something that is still in
 * the plan has left it for another day, or have a long hole before lunch.
 */
export function withMorningFilled(
  task: Work,
  old: StoredDay,
  day: StoredDay,
  stays: (entry: DayEntry) => boolean,
  isInPlan: (entry: DayEntry) => boolean,
): StoredDay {
  const [before, now] = [old, day].map((one) => timed(entriesOf(one))) as [DayEntry[], DayEntry[]];
  // Who begins at two has no morning.
  const start = Math.max(firstHour(before), askedOn(day).begins ?? 0);
  const hole = holeBefore(now, start);
  if (!hole) return day;
  const { next, at, began } = hole;
  const long = next.from! - began;
  // Who has taken the first sight out of the plan sleeps in.
  const hasLeft = (one: DayEntry) =>
    (at > 0 || isInPlan(one)) && !now.some((other) => isSame(one, other));
  const isBefore = ({ from, to }: DayEntry) => from! < next.from! && to! > began;
  // What is at another hour now may have left one.
  const isLonger =
    now.some(stays) && long >= waitBefore(before, firstHour(before)) + (at ? HUNGRY : MORE);
  if (long < EMPTY) return day;
  if (!isLonger && !before.some((one) => !mealOf(one) && isBefore(one) && hasLeft(one))) return day;
  const set = now
    .filter(stays)
    .map((entry) => ({ entry, begins: [entry.from!, entry.from!] }) as const);
  const orders = now
    .slice(at + 1)
    .filter((one) => canGo(one) && !isSet(one) && !stays(one))
    .map((entry) => {
      const others = entriesOf(day).filter((one) => !isSame(one, entry) && !stays(one));
      const latest = next.from! - (entry.to! - entry.from!);
      const soonest = Math.max(began, latest - HUNGRY);
      return arrange(old, others, [{ entry, begins: [soonest, latest] }, ...set], task);
    });
  const order = leastNoticed(now, orders);
  if (!order) return day;
  const filled = withEntries(day, order, task.telling);
  const closed = entriesOf(withoutNewHoles(old, filled, task, stays, isInPlan));
  // Nobody gets up for a hole after lunch.
  const most = isLonger ? long : Math.max(A_WAIT, longestWait(now));
  const isWorse = longestWait(closed) > most || waitForDinner(closed) > long + HUNGRY;
  return isWorse ? day : filled;
}
