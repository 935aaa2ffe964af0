import type { Window } from '../../planner/guide/openHours';
import { entriesOf, isSame, rowOf, type DayEntry } from '../../trips/hours/dayEntries';
import { arrange } from '../hours/arrange';
import { ALL_DAY } from '../hours/dayItems';
import { withEntries } from '../hours/fitting';
import { noticed } from '../hours/noticed';
import { inTurn, type Wish } from '../hours/wishedOrder';
import type { Outcome, Standing, Work } from '../plan';
import { movePlace, withoutStop } from './movePlace';
import { turnStops } from './turnStops';

export type Side = 'before' | 'after';

/** Something of a day, and which day from 0. */
interface Placed {
  entry: DayEntry;
  at: number;
}

/** Who waits longer for a meal doesn't call it just before. */
const WAIT = 90;
/** So much there may be between a meal and what comes just before or after it. */
export const WAY = 35;

/** So much has changed on a day that nobody wants it for what is nearly so already. */
const ALL_ANEW = 900;

/** Whether a day begins with lunch, and all of its morning is empty. */
const isLateDay = (entries: DayEntry[]) => !!entries.find(({ from }) => from !== null)?.meal;

/** When something begins that comes just before a meal, or just after it. */
const closeTo = (side: Side, { from, to }: DayEntry, meal: DayEntry): Window =>
  side === 'after'
    ? [meal.to!, meal.to! + WAY]
    : [meal.from! - (to! - from!) - WAY, meal.from! - (to! - from!)];

/** A stop before or after another one or a meal, on the day of that; "after both museums", after all of `others`. */
export function putBeside(
  task: Work,
  meant: Standing,
  side: Side,
  other: Placed,
  others: DayEntry[] = [],
): Outcome {
  const { plan, telling, words } = task;
  const { at } = meant;
  const day = plan.days[other.at]!;
  const entry = entriesOf(plan.days[at]!).find(
    (one) => one.stop && rowOf(one.stop) === rowOf(meant.stop),
  )!;
  const rest = entriesOf(day).filter((one) => !isSame(one, entry));
  const same: Outcome = { refused: words.say('nothing_changed', {}) };
  // The day before is before.
  if (side === 'before' && at < other.at) return same;
  const moved = at === other.at ? null : movePlace(task, meant, other.at);
  if (moved && 'refused' in moved) return moved;
  const inOrder = (isNext: boolean): Wish => {
    const turns = others.map((one) => (side === 'after' ? inTurn(one, entry) : inTurn(entry, one)));
    const next =
      side === 'after' ? inTurn(other.entry, entry, isNext) : inTurn(entry, other.entry, isNext);
    return (all) => (turns.every((turn) => turn(all) !== null) ? next(all) : null);
  };
  const between = moved ? null : inOrder(false)(entriesOf(day).filter(({ from }) => from !== null));
  const isSo = between !== null;
  const wait = side === 'before' ? other.entry.from! - entry.to! : entry.from! - other.entry.to!;
  // "The square before dinner", for which there are hours between; all of a morning is before lunch.
  const isNear = other.entry.meal === (side === 'before' ? 'dinner' : 'lunch');
  const isApart = between === 0 && isNear && wait > WAIT;
  const isMealBetween = !!between && !other.entry.meal && !entry.meal;
  if (between === 0 && !isApart) return same;
  if (entry.from === null || other.entry.from === null)
    return other.entry.stop && !isSo
      ? turnStops(task, meant, { stop: other.entry.stop, at: other.at })
      : same;
  // Who asks to go there after lunch, and does so already, means right after it.
  const within = (begins: Readonly<Window>, isNext = isSo) =>
    arrange(day, rest, [{ entry, begins, order: inOrder(isNext) }], task);
  const isLater = isSo && isNear && side === 'before';
  // "The tower and the castle one after the other" is about the meal that keeps them apart.
  const atOnce: Wish = (all) => (inOrder(true)(all) === 0 ? 0 : null);
  const order =
    (isMealBetween
      ? arrange(day, rest, [{ entry, begins: ALL_DAY, order: atOnce }], task)
      : null) ??
    (isApart || isLater ? within(closeTo(side, entry, other.entry)) : null) ??
    (isApart ? null : ((isNear ? within(ALL_DAY, true) : null) ?? within(ALL_DAY)));
  const isWorse = (now: DayEntry[]) =>
    noticed(rest, now) > ALL_ANEW || (isLateDay(now) && !isLateDay(entriesOf(day)));
  if (isSo && (!order || isWorse(order))) return same;
  if (!order) return { refused: words.say('order_stays', { day: other.at + 1 }) };
  const days = moved ? withoutStop(plan, meant, task) : plan.days;
  return { plan: { ...plan, days: days.with(other.at, withEntries(day, order, telling)) } };
}
