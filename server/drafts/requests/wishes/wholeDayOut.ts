import { windowsOn } from '../../../planner/guide/openHours';
import { frameIn } from '../../../trips/hours/stopEntries';
import { guidePlace, standingOf } from '../../orders/apply/found';
import type { Order, Place } from '../../orders/order';
import { says, type Token } from '../../orders/token';
import type { Plan } from '../../plan';

/** So much longer they stay where they want to spend a whole day, if that is so near, and open as late. */
const [LONGER, FARTHEST, LATE] = [120, 90, 1050];

function isWorthIt(place: Place, plan: Plan): boolean {
  const found = guidePlace(place);
  if (found?.type !== 'day_trip' || standingOf(plan, place)) return false;
  const date = plan.days[0]?.record.date ?? null;
  const isLate = windowsOn(found.place, frameIn(date, 6)).some(([, closes]) => closes >= LATE);
  return isLate && found.place.travel_minutes <= FARTHEST;
}

/** "A day in Sintra" is more than its palace: there is time for the town, and they have lunch there. */
export const withWholeDayOut = (orders: Order[], said: Token[], plan: Plan): Order[] => {
  const isWhole = says(said, 'all') || said.some(({ is, value }) => is === 'span' && value === 1);
  return orders.flatMap((order): Order[] => {
    const [what] = order.do === 'put' && order.what.length === 1 ? order.what : [];
    const place = typeof what === 'object' && 'place' in what ? what.place : null;
    return isWhole && place && isWorthIt(place, plan)
      ? [order, { do: 'stay', days: null, what: [what!], by: LONGER }]
      : [order];
  });
};
