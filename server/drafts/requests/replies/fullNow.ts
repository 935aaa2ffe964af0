import type { TripWords } from '../../../planner/words/tripWords';
import { ENOUGH, sightsOn } from '../../hours/roomFor';
import type { Order } from '../../orders/order';
import type { Plan } from '../../plan';

/** "Shopping on Thursday", which had five sights: they have it there, and hear that it is a lot. */
export const fullNow = (orders: Order[], before: Plan, after: Plan, words: TripWords): string[] =>
  orders.some((order) => order.do === 'put')
    ? after.days.flatMap((day, at) => {
        const count = sightsOn(day);
        const isMore = count > ENOUGH && count > sightsOn(before.days[at]!);
        return isMore ? words.say('day_full_now', { day: at + 1 }) : [];
      })
    : [];
