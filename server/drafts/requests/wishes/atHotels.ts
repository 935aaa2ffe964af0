import { windowsOn } from '../../../planner/guide/openHours';
import { frameIn } from '../../../trips/hours/stopEntries';
import { guidePlace } from '../../orders/apply/found';
import type { Order, Place } from '../../orders/order';
import type { Plan } from '../../plan';

/** So long one is there for tea, in the spa, or for a match. */
const THERE = 120;

/** Whether they come for something else than what the guide has there: a hotel for tea, or a match after the last tour. */
function isForOther(place: Place, at: number, on: number, { days }: Plan): boolean {
  const found = guidePlace(place);
  if (found?.type !== 'sight') return found?.type === 'hotel';
  const { date } = days[on]!.record;
  return (
    found.place.kind === 'stadium' &&
    !!date &&
    !windowsOn(found.place, frameIn(date, 1)).some(([opens, closes]) => opens <= at && at < closes)
  );
}

/** "Afternoon tea at the Balmoral at three": nobody moves to another hotel for that, but has those hours for it. */
export const atHotels = (orders: Order[], plan: Plan): Order[] =>
  orders.map((order): Order => {
    const [on, ...others] = order.days ?? [];
    const at = order.do === 'put' ? order.when?.at : undefined;
    if (order.do !== 'put' || on === undefined || others.length || at === undefined) return order;
    const [what, ...more] = order.what;
    const place = typeof what === 'object' && 'place' in what && !more.length ? what.place : null;
    return place && isForOther(place, at, on, plan)
      ? { do: 'free', days: [on], from: at, to: at + THERE, activity: place.name }
      : order;
  });
