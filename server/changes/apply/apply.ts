import type { Order } from '../order';
import { check } from '../check';
import { day, free } from './free';
import { drop } from './drop';
import { ease } from './ease';
import { eat } from './eat';
import { put } from './put';
import { stay } from './stay';
import { swap } from './swap';
import { trip } from './trip';
import { refuse, type Outcome, type Work } from './work';

const nevers = {
  towns: 'towns_fixed',
  length: 'length_fixed',
  hotel: 'nights_elsewhere',
  breakfast: 'no_breakfast',
  flights: 'no_flight',
} as const;

function carryOut(order: Order, work: Work): Outcome {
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
      return refuse(work, nevers[order.why]);
    case 'undo':
      return refuse(work, 'nothing_undone');
  }
}

/** What becomes of a plan by an order: what it says and nothing else, or nothing at all and the reason why. */
export function apply(order: Order, work: Work): Outcome {
  const { days } = work.plan;
  if (order.days?.some((at) => !days[at]))
    return refuse(work, 'no_such_day', { count: days.length });
  const outcome = carryOut(order, work);
  const wrong = 'plan' in outcome ? check(order, work, outcome.plan) : null;
  return wrong ? { refused: wrong } : outcome;
}
