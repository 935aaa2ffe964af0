import type { NamedPlace } from '../orders/placeNames';
import { foundOn } from '../orders/apply/found';
import type { Read } from '../orders/order';
import type { Plan } from '../plan';
import type { Said } from './answerRequest';

/** When all visits of a place are, on which days. */
const hoursOf = (plan: Plan, place: NamedPlace) =>
  foundOn(plan, { place }, null)
    .map(({ entry, at }) => `${at} ${entry.from}`)
    .join();

/**
 * "No, leave the castle" takes back what was done to the castle, and no other change. After a wish that
 * couldn't be done, there is nothing to take back.
 */
export function takesNothingBack(found: Read, plan: Plan, before?: Plan, last?: Said): boolean {
  const wished = last && !last.isDone && 'orders' in last.read ? last.read.orders : [];
  const isRefused = wished.some((order) => order.do !== 'undo');
  const named = found.said
    .flat()
    .flatMap(({ is, value }) => (is === 'place' ? [value as NamedPlace] : []));
  const isSame = (old: Plan) =>
    named.every((place) => hoursOf(plan, place) === hoursOf(old, place));
  return isRefused || (!!before && named.length > 0 && isSame(before));
}
