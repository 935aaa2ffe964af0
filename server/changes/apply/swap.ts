/*
 * Exchanges either two whole days or two single entries. Whole days are first checked for what
 * ties them to their place, then both are built from the entries as they were before the swap, and
 * tables for closed houses come last. Single entries trade their beginnings and each keeps its
 * length. Any refusal returns before a plan does, so a half-done swap doesn't get out.
 */
import { putAt } from '../dayPlace';
import { isAtSea, isJourney, isOver, isSameTown } from '../plan';
import { entriesOf, entryAt, isSame, type DayEntry } from '../../trips/day/dayEntries';
import type { Meal, Order } from '../order';
import { arrange, lengthOf } from './arrange';
import { byWorth, isVisit } from './entries';
import { foundFirst } from './found';
import { withoutClosed, withSeats } from './tables';
import { whyNever, whyNot } from './whyNot';
import { refuse, withDay, type Outcome, type Work } from './work';

const isDone = ({ is }: DayEntry) => is === 'stop' || is === 'meal';

/** What keeps a day from being at another's place. */
function whyStill(work: Work, [one, other]: [number, number]): Outcome | null {
  const { days } = work.plan;
  const journey = [one, other].find((at) => isJourney(days[at]) || isAtSea(days[at]));
  const over = [one, other].find((at) => isOver(days[at], work.telling));
  // A day that is over is named before a journey, even if both hold.
  if (over !== undefined) return refuse(work, 'day_over', { day: over + 1 });
  if (journey !== undefined) return refuse(work, 'journey_stays', { day: journey + 1 });
  return isSameTown(days[one], days[other])
    ? null
    : refuse(work, 'other_town', { one: one + 1, other: other + 1 });
}

/** What is done on two days changes places. A closed kitchen isn't worth to keep them as they are. */
function swapDays(work: Work, both: [number, number]): Outcome {
  const still = whyStill(work, both);
  if (still) return still;
  const old = both.map((at) => entriesOf(work.plan.days[at]));
  const told: string[] = [];
  const meals: Meal[][] = [];
  let { plan } = work;
  for (const [turn, at] of both.entries()) {
    // `own` is what this day had and `all` what the other had. If one day has lunch and dinner and
    // the other just lunch, the lunches change places and the dinner stays.
    const [own, all] = [old[turn], old[1 - turn]];
    // A meal that only one of the days has stays there.
    const isOwn = ({ meal }: DayEntry, there: DayEntry[]) =>
      !!meal && !there.some((one) => one.meal === meal);
    const others = [
      ...all.filter((one) => isDone(one) && !isOwn(one, own)),
      ...own.filter((one) => isOwn(one, all)),
    ];
    // What belongs to a day goes with it.
    const day = putAt(work.plan.days[both[1 - turn]], work.plan.days[at]);
    const notes = own.filter((one) => !isDone(one));
    // A visit that can't be on the new day stops the whole swap. Meals are left out of this check,
    // since a closed house just leaves a free meal.
    const closed = others.find((one) => !one.meal && whyNever(work, one, at));
    if (closed) return whyNever(work, closed, at)!;
    const there = { ...day, content: { ...day.content, entries: [] } };
    const open = withoutClosed(work, at, others);
    const now = arrange(work, there, [...notes, ...open.entries]);
    // The refusal is about one visit, the last by worth, or about the first entry if there are no
    // visits.
    if (!now) return whyNot(work, others.filter(isVisit).sort(byWorth).at(-1) ?? others[0], at);
    plan = withDay(plan, at, now);
    told.push(...open.told);
    meals.push(open.meals);
  }
  // Tables wait until both days are written: the search passes over restaurants already in the
  // plan, so it has to see the swapped one.
  for (const [turn, at] of both.entries()) plan = withSeats({ ...work, plan }, at, meals[turn]);
  return { plan, told };
}

/** Two stops, each at the hour and on the day of the other. */
export function swap({ what, days }: Extract<Order, { do: 'swap' }>, work: Work): Outcome {
  if (!what) {
    const [one, other] = days ?? [];
    return one === undefined || other === undefined || one === other
      ? refuse(work, 'which_days')
      : swapDays(work, [one, other]);
  }
  const [one, other] = what.map((each) => foundFirst(work.plan, each, days)[0]);
  if (!one || !other || isSame(one.entry, other.entry)) return refuse(work, 'which_stop');
  // An entry of 600 to 720 that trades with one of 900 to 930 goes to 900 to 1020, and the other
  // to 600 to 630. If the other has no hour, the entry keeps its own.
  const moved = (entry: DayEntry, to: DayEntry) =>
    to.from === null ? entry : entryAt(entry, to.from, to.from + lengthOf(entry));
  const [first, second] = [moved(one.entry, other.entry), moved(other.entry, one.entry)];
  let { plan } = work;
  for (const at of new Set([one.at, other.at])) {
    // Both are replaced in one pass; one after the other, the second step could match what the
    // first had just put in.
    const entries = entriesOf(plan.days[at]).map((entry) =>
      isSame(entry, one.entry) ? second : isSame(entry, other.entry) ? first : entry,
    );
    const timed = entries.filter(({ from }) => from !== null);
    const line = arrange(work, plan.days[at], entries, { line: timed });
    // Across two days the order of entries may give way to make room. Within one day the order is
    // what was asked for, so there is no second try.
    const now = line ?? (one.at === other.at ? null : arrange(work, plan.days[at], entries));
    const here = at === one.at ? second : first;
    if (!now) return whyNever(work, here, at) ?? refuse(work, 'order_stays', { day: at + 1 });
    plan = withDay(plan, at, now);
  }
  return { plan };
}
