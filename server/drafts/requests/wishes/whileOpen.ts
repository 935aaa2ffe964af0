import { windowsOn } from '../../../planner/guide/openHours';
import { frameIn } from '../../../trips/hours/stopEntries';
import { guidePlace, standingOf } from '../../orders/apply/found';
import type { Hour } from '../../orders/making/when';
import type { Order } from '../../orders/order';
import type { Token } from '../../orders/token';
import type { Plan } from '../../plan';

const HALF_A_DAY = 720;

/** "The shrine at seven", which closes at five and opens at six: that is in the morning. */
export const whileOpen = (
  orders: Order[],
  tokens: Token[],
  plan: Plan,
  /** They want to be there before all others. */
  isEarly: boolean,
): Order[] =>
  orders.map((order): Order => {
    const at = (order.do === 'put' && order.when?.at) || 0;
    const isOpenHour = tokens.some(
      ({ is, value }) =>
        is === 'hour' &&
        !(value as Hour).isExact &&
        (value as Hour).at % HALF_A_DAY === at % HALF_A_DAY,
    );
    if (order.do !== 'put' || at < HALF_A_DAY || !isOpenHour) return order;
    const [what] = order.what;
    const place = typeof what === 'object' && 'place' in what ? what.place : null;
    const found = place && guidePlace(place);
    const on = order.days?.[0] ?? (place && standingOf(plan, place)?.at);
    const date = on == null ? undefined : plan.days[on]?.record.date;
    if (found?.type !== 'sight' || !date) return order;
    const isOpen = (hour: number) =>
      windowsOn(found.place, frameIn(date, 1)).some(
        ([opens, closes]) => opens <= hour && hour < closes,
      );
    return (isEarly || !isOpen(at)) && isOpen(at - HALF_A_DAY)
      ? { ...order, when: { ...order.when, at: at - HALF_A_DAY } }
      : order;
  });
