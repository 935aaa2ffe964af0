import { withFewer } from '../../doing/calmer';
import { withCheaperStops } from '../../doing/cheaperStops';
import { hours } from '../../doing/freeHours';
import { withoutLongWays } from '../../doing/lessWalking';
import { oneMore } from '../../doing/moreOf';
import { underRoofs } from '../../doing/underRoofs';
import { type Outcome, type Work } from '../../plan';
import type { Order } from '../order';
import { daysOr, onDays, onEach, refusedFor } from './working';

/** Days of another kind, without a word on what shall go or come. */
export function ease({ like, part, days }: Extract<Order, { do: 'ease' }>, work: Work): Outcome {
  const own = onDays(work, days);
  const then = part && hours[part];
  switch (like) {
    case 'calm':
      return withFewer(part ? onDays(work, daysOr(work, days)) : own, then);
    case 'walk':
      return withoutLongWays(own);
    case 'cheap':
      return withCheaperStops(own);
    case 'full':
      return oneMore(own, !!days, then);
    case 'indoors': {
      const on = daysOr(work, days);
      return on
        ? onEach(work, on, (now, at) => underRoofs(now, at, then))
        : refusedFor(work, 'which_day');
    }
  }
}
