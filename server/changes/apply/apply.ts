import { entriesOf, isUnmoved, type DayEntry } from '../../trips/day/dayEntries';
import type { Order } from '../order';
import { isAtSea, type Plan } from '../plan';
import { drop } from './drop';
import { ease } from './ease';
import { eat } from './eat';
import { day, free } from './free';
import { never } from './never';
import { put } from './put';
import { stay } from './stay';
import { swap } from './swap';
import { trip } from './trip';
import { isPast, nameOf, refuse, type Outcome, type Work } from './work';

/** Whoever takes a change back needs to know what was there before: that is up to the answer. */
export type Doable = Exclude<Order, { do: 'undo' }>;

function carryOut(order: Doable, work: Work): Outcome {
  switch (order.do) {
    case 'put':
      return put(order, work);
    case 'drop':
      return drop(order, work);
    case 'swap':
      return swap(order, work);
    case 'eat':
      return eat(order, work);
    case 'free':
      return free(order, work);
    case 'stay':
      return stay(order, work);
    case 'day':
      return day(order, work);
    case 'ease':
      return ease(order, work);
    case 'trip':
      return trip(order, work);
    case 'refuse':
      return never(order, work);
  }
}

/** What was over or had begun, and is no longer as it was. */
const pastChanged = ({ plan, telling }: Work, after: Plan): DayEntry | undefined =>
  plan.days
    .flatMap((day, at) => {
      const now = entriesOf(after.days[at]);
      return entriesOf(day).filter(
        (one) => isPast(day, one, telling) && !now.some((other) => isUnmoved(one, other)),
      );
    })
    .at(0);

/** Whether it takes a port. */
const isAshore = (order: Doable): boolean =>
  order.do === 'put'
    ? 'kind' in order.what && order.what.kind !== 'sea'
    : /^(?:eat|ease|day)$/.test(order.do);

/** What becomes of a plan by an order, or why it stays as it was. */
export function apply(order: Doable, work: Work): Outcome {
  const { days } = work.plan;
  if (order.days?.some((at) => !days[at]))
    return refuse(work, 'no_such_day', { count: days.length });
  const [at, ...others] = order.days ?? [];
  if (at !== undefined && !others.length && isAtSea(days[at]) && isAshore(order))
    return refuse(work, 'day_sails', { day: at + 1 });
  const outcome = carryOut(order, work);
  const past = 'plan' in outcome ? pastChanged(work, outcome.plan) : undefined;
  return past ? refuse(work, 'place_behind', { place: nameOf(past, work) }) : outcome;
}
