import type { Window } from '../../../../planner/guide/openHours';
import { entriesOf, isSame, rowOf, type DayEntry } from '../../../../trips/hours/dayEntries';
import type { StoredDay } from '../../../../trips/trips';
import { withEntries, worthOf } from '../../../hours/fitting';
import { arrange } from '../../../hours/arrange';
import { isWished, notFull } from '../../../hours/askedHours';
import { isNightly } from '../../../hours/beforeDinner';
import { ALL_DAY, shorter, timed } from '../../../hours/dayItems';
import { goesHome, lastVisit } from '../../../hours/lastVisit';
import { mealOf } from '../../../hours/mealOf';
import { onNamedDay } from '../../../hours/longerDay';
import { noticed } from '../../../hours/noticed';
import { gapElsewhere, gapOn } from '../../../hours/gapElsewhere';
import { canGo } from '../../../hours/whatStays';
import { roomFor } from '../../../hours/roomFor';
import { daysAt, isAtSea, isSameTown, visitsOf, type Plan, type Work } from '../../../plan';
import { hours } from '../../../doing/inPart';
import type { Order } from '../../order';
import { foundOn, type Found } from '../found';
import { inPlaceOfLess } from './inPlaceOfLess';

const [NOON, MIDNIGHT] = [720, 1440];

/** "We land late, so nothing on Friday": what all come for is still wanted. */
const isAboutDay = (order: Order) =>
  order.do === 'free' && !order.part && !order.after && !isAboutHours(order);

/** Whether an order is about some hours only: nobody has said that what stood there isn't wanted. */
const isAboutHours = (order: Order) =>
  order.do === 'day' ||
  (order.do === 'free' &&
    (order.from !== undefined || order.to !== undefined || order.minutes !== undefined));

/** Who has the afternoon off has a full morning, and other days as they were but for what all come for. */
const isAboutPart = (order: Order) =>
  order.do === 'free' && !!(order.part || order.after) && !isAboutHours(order);

/** What has left a plan and could be on another day, and where it stood. */
function goneOf(before: Plan, after: Plan): Found[] {
  const left = after.days.flatMap(visitsOf).map(rowOf);
  return before.days.flatMap((day, at) =>
    entriesOf(day)
      .filter((one) => canGo(one) && one.from !== null && !left.includes(rowOf(one.stop!)))
      .map((entry) => ({ entry, at })),
  );
}

/** What a calmer day has given up, and another one can have. */
export const sparedBy = (order: Order, before: Plan, after: Plan): Found[] =>
  order.do === 'ease' && order.like === 'calm' ? goneOf(before, after) : [];

/** "Thursday calmer, Friday fuller": what has left the one is on the other, if that has a gap for it. */
export function withSpared(order: Order, spared: Found[], work: Work): Plan | null {
  const [to, ...more] = (order.do === 'ease' && order.like === 'full' && order.days) || [];
  if (order.do !== 'ease' || to === undefined || more.length) return null;
  const { days } = work.plan;
  for (const { entry, at } of spared) {
    const isNear = !!days[to] && isSameTown(days[to], days[at]!);
    const gap = isNear && gapOn(entry, to, work, order.part && hours[order.part]);
    if (gap)
      return {
        ...work.plan,
        days: days.with(to, withEntries(days[to]!, gap.entries, work.telling)),
      };
  }
  return null;
}

/** The worth of the first few sights of a town, for which people go there, and of those that nobody leaves out. */
export const FAMOUS = 94;
export const MUST = 98;

/** Whether all that was on a day still comes one after the other as it did. */
function isInTurn(before: DayEntry[], after: DayEntry[]): boolean {
  const turns = timed(after).flatMap((one) => {
    const turn = timed(before).findIndex((old) => isSame(old, one));
    return turn < 0 ? [] : [turn];
  });
  return turns.every((turn, at) => at === 0 || turns[at - 1]! < turn);
}

const isBeforeDinner = (entry: DayEntry, all: DayEntry[]) => {
  const dinner = all.find((one) => mealOf(one) === 'dinner')?.from ?? Infinity;
  return isNightly(entry) || all.some((one) => isSame(one, entry) && one.from! < dinner);
};

/** What each minute costs that it has less there. */
const CUT = 7;
const shorterBy = (old: DayEntry, now: DayEntry) => old.to! - old.from! - (now.to! - now.from!);

/** Nobody minds a last visit that is over by then, or where they go home after it. */
const [EVENING, TEATIME] = [1110, 1020];
const isOverInTime = (day: StoredDay, now: DayEntry[]) =>
  lastVisit(now) <= Math.max(goesHome(day) ? TEATIME : EVENING, lastVisit(entriesOf(day)));

/** Another day of its town for what all come for, though others begin a little earlier or later there. */
function roomElsewhere({ entry, at: from }: Found, task: Work) {
  const { days } = task.plan;
  if (worthOf(entry.stop!) < FAMOUS) return null;
  const rooms = notFull(days, daysAt({ ...task, at: null }))
    .filter((at) => at !== from && !isAtSea(days[at]!) && isSameTown(days[at]!, days[from]!))
    .flatMap((at) => {
      const day = days[at]!;
      const before = entriesOf(day);
      const room = roomFor(day, entry, task);
      // Another day may have time for all of it.
      const own = room?.entries.find((one) => isSame(one, entry));
      if (room && own) return { at, ...room, cost: room.cost + CUT * shorterBy(entry, own) };
      const entries = onNamedDay(day, task, (limits) =>
        arrange(day, before, [{ entry, begins: ALL_DAY }], task, limits),
      );
      // Nobody who has Friday off wants another Thursday, or a sight after dinner.
      return entries && isInTurn(before, entries) && isBeforeDinner(entry, entries)
        ? { at, entries, cost: noticed(before, entries, [entry]) }
        : [];
    });
  return (
    rooms
      .filter(({ at, entries }) => isOverInTime(days[at]!, entries))
      .sort((one, other) => one.cost - other.cost)[0] ?? null
  );
}

/**
 * The plan with what has left it for hours that are kept free in a free hour of its day, or of another one in
 * that town: nothing else moves for it.
 */
export function withRest(order: Order, before: Plan, work: Work): Plan {
  const isDay = isAboutDay(order);
  const isPart = isDay || isAboutPart(order);
  const isForOther = order.do === 'drop' && !!order.isForOther;
  if (!isPart && !isAboutHours(order) && !isForOther) return work.plan;
  const isMorning = order.do === 'free' && order.part === 'forenoon';
  const isWanted = ({ entry }: Found) => !isDay || worthOf(entry.stop!) >= FAMOUS;
  const gone = goneOf(before, work.plan).filter(isWanted);
  // What was to be free after lunch has room before it at most.
  const ends = order.do === 'free' && order.after ? foundOn(before, order.after, order.days) : [];
  const firstOn = (at: number) =>
    Math.min(...[...ends, ...gone].flatMap((one) => (one.at === at ? one.entry.from! : [])));
  return gone
    .sort((one, other) => worthOf(other.entry.stop!) - worthOf(one.entry.stop!))
    .reduce((plan, { entry, at: from }) => {
      const now = { ...work, plan };
      const free: Window = isMorning ? [NOON, MIDNIGHT] : [0, firstOn(from) - 1];
      const found =
        (isDay
          ? null
          : isPart
            ? (gapOn(entry, from, now, free) ?? gapElsewhere(entry, from, now, true))
            : ((isForOther ? null : gapOn(entry, from, now)) ??
              gapElsewhere(entry, from, now) ??
              gapElsewhere(shorter(entry), from, now))) ?? roomElsewhere({ entry, at: from }, now);
      // Nobody gives up a palace on Saturday to have Friday afternoon off, but the zoo of that morning.
      // For a flight, or a day off, other days lose nothing but what makes room for a sight that nobody leaves out.
      const least = isDay || isAboutHours(order) ? MUST : FAMOUS;
      const isMissed = worthOf(entry.stop!) >= least || isWished(before.days[from]!, entry);
      const hours = isPart && !isDay ? free : undefined;
      if (!found)
        return (
          (isMissed &&
            !isForOther &&
            (inPlaceOfLess({ entry, at: from }, now, hours) ??
              // Where all of the other day is still seen, that gives up nothing.
              (hours ? inPlaceOfLess({ entry, at: from }, now, undefined, true) : null))) ||
          plan
        );
      const day = withEntries(plan.days[found.at]!, found.entries, work.telling);
      return { ...plan, days: plan.days.with(found.at, day) };
    }, work.plan);
}
