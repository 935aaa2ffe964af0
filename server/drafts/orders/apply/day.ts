import { clockOf } from '../../../planner/guide/openHours';
import { entriesOf } from '../../../trips/hours/dayEntries';
import { doneBy } from '../../doing/askedDays';
import { beginLater } from '../../doing/laterStart';
import { moveAll } from '../../doing/otherHour';
import { mealOf } from '../../hours/arrange';
import { daysAt, type Outcome, type Work } from '../../plan';
import type { Order } from '../order';
import { daysOr, firstOf, onDays, onEach, refusedFor } from './working';

type Day = Extract<Order, { do: 'day' }>;

const timesOn = ({ plan }: Work, at: number) =>
  entriesOf(plan.days[at]!).filter(({ from }) => from !== null);

/** Later or earlier than planned, by so many minutes. */
function shifted(work: Work, at: number, edge: Day['edge'], by?: number): Outcome {
  const all = timesOn(work, at);
  if (!all.length) return refusedFor(work, 'easy_already');
  if (edge === 'end') {
    const visits = all.filter((one) => mealOf(one) !== 'dinner');
    const last = Math.max(...visits.map(({ to }) => to!));
    return by !== undefined && by < 0
      ? doneBy(last + by)(onDays(work, [at]))
      : refusedFor(work, 'nothing_fits');
  }
  const own = onDays(work, [at]);
  if (by === undefined) return beginLater(own, null);
  if (by < 0) return moveAll(work, at, by);
  const first = Math.min(...all.map(({ from }) => from!));
  return firstOf([() => beginLater(own, first + by), () => beginLater(own, null)]);
}

/** When a day begins and ends. */
export function day(order: Day, work: Work): Outcome {
  const { begins, ends, edge, by, days } = order;
  const on = daysOr(work, days);
  if (begins !== undefined)
    return onEach(work, on ?? daysAt(work), (now, at) => {
      const later = beginLater(onDays(now, [at]), begins);
      const isFull = 'refused' in later && later.refused === work.words.say('nothing_fits', {});
      const then = { day: at + 1, time: clockOf(begins) };
      return isFull ? refusedFor(work, 'no_room_then', then) : later;
    });
  if (ends !== undefined) return doneBy(ends)(onDays(work, on));
  return onEach(work, on ?? daysAt(work), (now, at) => shifted(now, at, edge, by));
}
