import { sightsOf } from '../../../planner/guide/places';
import { goneBy } from '../../orders/apply/drop';
import { foundOn } from '../../orders/apply/found';
import { isOfKind } from '../../orders/apply/suits';
import type { Order, What } from '../../orders/order';
import { keysOn, cityOfDay, type Plan } from '../../plan';
import type { Understood } from '../message';

/** "No churches": none of those that they could see there either. */
function allOfKind(what: What, { days }: Plan): string[] {
  if (typeof what !== 'object' || !('kind' in what) || what.kind === 'stop') return [];
  if (what.count || what.nth || what.over) return [];
  const cities = new Set(days.flatMap((day) => cityOfDay(day) ?? []));
  return [...cities]
    .flatMap((city) => sightsOf(city).filter(isOfKind(what.kind)))
    .map(({ id }) => `d:${id}`);
}

const keysOf = (what: What[]) =>
  what.flatMap((one) => (typeof one === 'object' && 'place' in one ? one.place.key : []));

function thrownOutBy(order: Order, plan: Plan): string[] {
  if (order.do === 'drop') {
    const gone = goneBy(order, plan).flatMap(({ entry }) => entry.stop?.stop_key ?? []);
    const kinds = order.days || order.but ? [] : order.what.flatMap((one) => allOfKind(one, plan));
    return [...keysOf(order.what), ...gone, ...kinds];
  }
  if (order.do !== 'put' && order.do !== 'eat') return [];
  const { instead = [], days } = order;
  // "Another restaurant on Monday" is about the one that they have then, which has gone by now.
  const isOther = order.do === 'eat' && order.like === 'other' && order.meal;
  const old: What[] = isOther ? [{ meal: order.meal! }] : instead;
  const gone = old.flatMap((what) => foundOn(plan, what, days));
  return [...keysOf(old), ...gone.flatMap(({ entry }) => entry.stop?.stop_key ?? [])];
}

/** Keys of what this message and those before it have thrown out. What is in the plan is wanted again. */
export function unwantedIn({ found, last, base }: Understood, now: Plan): string[] {
  const orders = 'orders' in found ? found.orders : [];
  const keys = [...(last?.unwanted ?? []), ...orders.flatMap((order) => thrownOutBy(order, base))];
  const standing = keysOn(...now.days);
  return [...new Set(keys)].filter((key) => !standing.includes(key));
}
