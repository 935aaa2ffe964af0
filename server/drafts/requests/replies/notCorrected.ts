import type { TripWords } from '../../../planner/words/tripWords';
import { standingOf } from '../../orders/apply/found';
import type { Order } from '../../orders/order';
import type { Plan } from '../../plan';

/** "No, Monday", when it is closed then: why it isn't, and on which day it is in the plan that the traveller has now. */
export function notCorrected(
  order: Order | undefined,
  refused: string,
  plan: Plan,
  words: TripWords,
): string {
  const [what] = order?.do === 'put' ? order.what : [];
  const [to] = order?.days ?? [];
  if (typeof what !== 'object' || !('place' in what) || to === undefined) return refused;
  const stands = standingOf(plan, what.place);
  const place = stands?.stop.name ?? what.place.name;
  if (refused !== words.say('closed_that_day', { place, day: to + 1 })) return refused;
  return stands
    ? words.say('closed_so_on', { place, day: to + 1, on: stands.at + 1 })
    : words.say('left_out_closed', { place });
}
