import type { Wording } from '../message';
import { windowsOn } from '../../../planner/guide/openHours';
import { frameIn } from '../../../trips/hours/stopEntries';
import { askedOn } from '../../hours/askedHours';
import { guidePlace, standingOf } from '../../orders/apply/found';
import type { Order } from '../../orders/order';
import { isAbout } from '../../orders/questionTopics';

/** When a day begins for who wants to be there before all others. */
const EARLY = 540;

/** "The Acropolis right when it opens": at eight, though days begin at nine. */
export function asItOpens(orders: Order[], { said, language, plan }: Wording): Order[] {
  const isOpening = said.some(
    (one) => one.is === 'edge' && isAbout(one.said, 'asItOpens', language),
  );
  return orders.map((order): Order => {
    const [what, ...more] = order.do === 'put' && order.when?.edge === 'first' ? order.what : [];
    const place = typeof what === 'object' && 'place' in what && !more.length ? what.place : null;
    const found = place && guidePlace(place);
    if (!isOpening || order.do !== 'put' || found?.type !== 'sight') return order;
    const on = order.days?.[0] ?? standingOf(plan, place!, null)?.at;
    const date = on === undefined ? undefined : plan.days[on]?.record.date;
    const opens = date ? windowsOn(found.place, frameIn(date, 1))[0]?.[0] : undefined;
    // A square is open all night.
    return opens && opens < EARLY ? { ...order, when: { at: opens } } : order;
  });
}

/** "The temple first thing on Tuesday, before the crowds": that day doesn't begin at half past ten any more. */
export function beforeCrowds(orders: Order[], { text, language, plan }: Wording): Order[] {
  if (!isAbout(text, 'crowds', language) || orders.some((order) => order.do === 'day'))
    return orders;
  return orders.map((order): Order => {
    if (order.do !== 'put') return order;
    const [what] = order.what;
    const { edge, part } = order.when ?? {};
    if (typeof what !== 'object' || !('place' in what)) return order;
    const on = order.days?.[0] ?? standingOf(plan, what.place, null)?.at;
    const isEarly = edge === 'first' || part === 'forenoon';
    const isLate = on !== undefined && (askedOn(plan.days[on]!).begins ?? 0) > EARLY;
    return isEarly && isLate ? { ...order, when: { at: EARLY } } : order;
  });
}
