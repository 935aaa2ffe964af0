import { entriesOf, isSame, rowOf, type DayEntry } from '../../trips/hours/dayEntries';
import { ALL_DAY, arrange } from '../hours/arrange';
import { withEntries } from '../hours/fitting';
import { inTurn } from '../hours/wishedOrder';
import type { Outcome, Standing, Work } from '../plan';
import { movePlace, withoutStop } from './movePlace';
import { turnStops } from './turnStops';

export type Side = 'before' | 'after';

/** Something of a day, and which day from 0. */
interface Placed {
  entry: DayEntry;
  at: number;
}

/** A stop before or after another one or a meal, on the day of that. */
export function putBeside(task: Work, meant: Standing, side: Side, other: Placed): Outcome {
  const { plan, telling, words } = task;
  const { at } = meant;
  const day = plan.days[other.at]!;
  const entry = entriesOf(plan.days[at]!).find(
    (one) => one.stop && rowOf(one.stop) === rowOf(meant.stop),
  )!;
  const others = entriesOf(day).filter((one) => !isSame(one, entry));
  const same: Outcome = { refused: words.say('nothing_changed', {}) };
  // The day before is before.
  if (side === 'before' && at < other.at) return same;
  const moved = at === other.at ? null : movePlace(task, meant, other.at);
  if (moved && 'refused' in moved) return moved;
  const inOrder = (isNext: boolean) =>
    side === 'after' ? inTurn(other.entry, entry, isNext) : inTurn(entry, other.entry, isNext);
  const between = moved ? null : inOrder(false)(entriesOf(day).filter(({ from }) => from !== null));
  const isSo = between !== null;
  if (between === 0 || (isSo && side === 'before')) return same;
  if (entry.from === null || other.entry.from === null)
    return other.entry.stop && !isSo
      ? turnStops(task, meant, { stop: other.entry.stop, at: other.at })
      : same;
  // Who asks to go there after lunch, and does so already, means right after it.
  const order = arrange(day, others, [{ entry, begins: ALL_DAY, order: inOrder(isSo) }], task);
  if (!order) return isSo ? same : { refused: words.say('order_stays', { day: other.at + 1 }) };
  const days = moved ? withoutStop(plan, meant, task) : plan.days;
  return { plan: { ...plan, days: days.with(other.at, withEntries(day, order, telling)) } };
}
