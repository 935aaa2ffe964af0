import { windowFor } from '../../planner/guide/openHours';
import { minutesBetween } from '../../planner/guide/distance';
import { entriesOf, entryAt, isSame, isUnmoved, type DayEntry } from '../../trips/hours/dayEntries';
import { windowsOf } from '../../trips/hours/fitDay';
import { frameIn, spotOf } from '../../trips/hours/stopEntries';
import type { StoredDay } from '../../trips/trips';
import type { Work } from '../plan';
import { askedWindows } from './askedHours';
import { isNightly } from './beforeDinner';
import { REST, waitForDinner } from './restBefore';
import { inSteps, timed } from './dayItems';
import { mealInTime } from './mealInTime';
import { withEntries } from './fitting';
import { mealOf } from './mealOf';
import { isAtSetHour, isDayTrip } from './whatStays';
import { without } from './squeeze';

/** So long nobody minds to wait between two visits, or for lunch. */
const [WAIT, HUNGRY] = [60, 120];
const STEP = 15;
const LATE = 630;

type Stays = (entry: DayEntry) => boolean;

/** The visits from an entry on until the next meal or one that stays, in one direction. */
function visitsFrom(all: DayEntry[], at: number, by: 1 | -1, stays: Stays): DayEntry[] {
  const visits: DayEntry[] = [];
  for (let one = all[at]; one && !mealOf(one) && !stays(one); one = all[(at += by)])
    visits.push(one);
  return visits;
}

/**
 * The entries of a day without one of them, and without the hole that it leaves: visits after it come earlier,
 * so that the free time is before dinner, and those of a morning later.
 */
export function withoutHole(
  day: StoredDay,
  entries: DayEntry[],
  gone: DayEntry,
  { telling }: Pick<Work, 'telling'>,
): DayEntry[] {
  return closedUp(day, without(entries, [gone]), gone.from ?? Infinity, { telling });
}

/** The same entries with those from an hour on, or before it in a morning, next to the others. */
function closedUp(
  day: StoredDay,
  left: DayEntry[],
  hour: number,
  { telling }: Pick<Work, 'telling'>,
  stays: Stays = () => false,
): DayEntry[] {
  const all = timed(left);
  const after = all.findIndex(({ from }) => from! >= hour);
  const [last, next] = [all[after - 1], all[after]];
  if (!last || !next || mealOf(next) === 'dinner') return left;
  // Wherever they have lunch, they come from where they were before.
  const from = all.slice(0, after).findLast(({ stop }) => stop);
  const [here, there] = [from, next].map((one) => (one?.stop ? spotOf(one.stop) : null));
  const back = from && isDayTrip(from) ? from.stop!.visit?.way : undefined;
  const way = back ?? (here && there ? minutesBetween(here, there) : 0);
  const hole = next.from! - inSteps(last.to! + way);
  // What has its hour is waited for like lunch.
  const isMorning = !!mealOf(next) || stays(next);
  // Who comes at noon doesn't wait for the first sight.
  if (isMorning && all[0]!.from! >= LATE) return left;
  const moved = isMorning
    ? visitsFrom(all, after - 1, -1, stays)
    : visitsFrom(all, after, 1, stays);
  // Between lunch and then, there would only be another one.
  if (stays(next) && moved.length < after) return left;
  const isShort = hole < (mealOf(next) ? HUNGRY : WAIT);
  if (isShort || moved.some((one) => isAtSetHour(one) || isNightly(one))) return left;
  const frame = frameIn(day.record.date, telling.month);
  const hoursFor = askedWindows(day);
  // Nobody has an empty morning for that either.
  const most = moved.includes(all[0]!) ? Math.min(hole, LATE - all[0]!.from!) : hole;
  for (let by = isMorning ? most : hole; by >= WAIT / 2; by -= STEP) {
    const shift = isMorning ? by : -by;
    const now = moved.map((one) => entryAt(one, one.from! + shift, one.to! + shift));
    const isOpen = (one: DayEntry) =>
      !!windowFor(hoursFor(one, windowsOf(one, frame)), one.from!, one.to!);
    if (now.every(isOpen)) return left.map((one) => now.find((other) => isSame(one, other)) ?? one);
  }
  return left;
}

/** So long nobody wants to stand about in the middle of a day. */
const LONG = 90;

/** Dinner at the hour that it had, where it no longer has to wait for what comes before it. */
function withDinnerBack(before: DayEntry[], entries: DayEntry[], stays: Stays): DayEntry[] {
  const dinner = entries.find((one) => mealOf(one) === 'dinner');
  const old = dinner && before.find((one) => isSame(one, dinner));
  if (!old || dinner.from! <= old.from! || isAtSetHour(dinner) || stays(dinner)) return entries;
  const last = timed(entries).findLast((one) => one.from! < dinner.from!);
  if (last && last.to! + WAIT > old.from!) return entries;
  return entries.map((one) => (one === dinner ? entryAt(dinner, old.from!, old.to!) : one));
}

/** Whether something stood between two others. */
const isThen = (one: DayEntry, last: DayEntry, next: DayEntry) =>
  one.from! < next.from! && one.to! > last.to!;

/**
 * A changed day without the long holes of what has left it or is now at another time: what follows them comes
 * forward, but for what `stays`. Who eats somewhere else has the hours for that.
 */
export function withoutNewHoles(
  before: StoredDay,
  day: StoredDay,
  task: Pick<Work, 'telling'>,
  stays: Stays,
  isInPlan: Stays,
): StoredDay {
  const timedOf = (all: DayEntry[]) =>
    all.filter(({ from }) => from !== null).sort((one, other) => one.from! - other.from!);
  const old = timedOf(entriesOf(before)).filter(({ stop }) => stop);
  const told = entriesOf(day);
  let entries = told;
  for (const { stop } of timedOf(entries)) {
    const timed = timedOf(entries);
    const at = timed.findIndex((one) => !!stop && one.stop === stop);
    const [last, next] = [timed[at - 1], timed[at]];
    if (!last || !next || mealOf(next) || mealOf(last) === 'dinner') continue;
    const isMoved = !old.some((one) => isUnmoved(one, next));
    const isNew = old.some(
      (one) => isThen(one, last, next) && (isMoved || isInPlan(one) || !mealOf(one)),
    );
    const isLong = next.from! - last.to! > LONG;
    if (!isNew || !isLong) continue;
    const now = closedUp(day, entries, next.from!, task, stays);
    // Who only sees the castle before lunch has no empty afternoon for that.
    const hasLeft = old.some(
      (one) => isThen(one, last, next) && !timed.some((other) => isSame(one, other)),
    );
    if (hasLeft || waitForDinner(now) <= Math.max(REST, next.from! - last.to!)) entries = now;
  }
  const closed =
    entries === told
      ? day
      : withEntries(day, withDinnerBack(entriesOf(before), entries, stays), task.telling);
  return mealInTime('dinner', before, closed, task, stays);
}
