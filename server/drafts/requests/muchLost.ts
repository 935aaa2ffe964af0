import type { TripStop } from '../../../src/records/trip';
import { knownPlace } from '../../trips/hours/stopEntries';
import type { Order, Read, What } from '../orders/order';
import { says, type Token } from '../orders/token';
import { worthOf } from '../hours/fitting';
import { foundOn } from '../orders/apply/found';
import { FAMOUS, MUST } from '../orders/apply/together/elsewhere';
import { keysOn, visitsOf, type Plan } from '../plan';

/** So many sights are most of a day, and so is one for which they go out of town. */
const MOST = 3;
const isDayOut = (stop: TripStop) => knownPlace(stop)?.type === 'day_trip';
const isMust = (stop: TripStop) => worthOf(stop) >= MUST;

/** Whether an order itself takes these out, by their names, as a kind, or as all that there is on a day. */
function isNaming(order: Order, what: What, isAll: boolean): boolean {
  if (what === 'all') return isAll || !('but' in order && order.but?.length);
  return typeof what === 'object' && !('meal' in what);
}

/** "Only the castle on Monday", "Sunday should be beach only", and not "we only want to see the castle" */
const isOnlyThat = (part: Token[]): boolean =>
  part.some(({ is }, at) => is === 'only' && !/^(?:want|see)$/.test(part[at + 1]?.is ?? '')) &&
  (says(part, 'days') || !says(part, 'want', 'see'));

/**
 * Sights that leave the plan though a message names neither them nor their kind nor the whole of their day: none,
 * unless that is most of a day.
 */
export function muchLost({ said }: Read, orders: Order[], before: Plan, after: Plan): string[] {
  // "Remove the rest"
  const all = said.flat();
  const isAll =
    says(all, 'drop', 'rest', 'except') ||
    (says(all, 'days', 'there') && said.some(isOnlyThat)) ||
    all.filter(({ is }) => is === 'only').length > 1;
  // "Wednesday by the sea": what comes there is all that they want of the day.
  const isFilled = (order: Order) =>
    order.do === 'drop' &&
    !!order.but?.every((what) =>
      orders.some(
        (one) =>
          one.do === 'put' &&
          one.days?.join() === order.days?.join() &&
          JSON.stringify(one.what) === JSON.stringify([what]),
      ),
    );
  const left = keysOn(...after.days);
  const isGone = (key?: string | null) => !!key && !left.includes(key);
  const named = orders.flatMap((order) => {
    // "Only one sight on Monday"
    if (order.do === 'ease' && order.most !== undefined) return foundOn(before, 'all', order.days);
    // Who wants an afternoon off knows what there is to do then.
    if (order.do === 'free') {
      const isAllDay = !order.part && order.from === undefined && order.to === undefined;
      // "Nothing between two and five": nobody thinks of the Acropolis on one of those days.
      const isEachDay = order.days?.length !== 1;
      return foundOn(before, 'all', order.days).filter(
        ({ entry: { stop } }) =>
          isAllDay || (!!stop && !isDayOut(stop) && !(isEachDay && isMust(stop))),
      );
    }
    // Who has yet to land, or is on the way home, can't see it.
    const isAway = order.do === 'day' && (order.isLeaving || order.isNotBefore);
    if (isAway && order.days?.length === 1) return foundOn(before, 'all', order.days);
    const gone = order.do === 'drop' ? order.what : order.do === 'put' ? (order.instead ?? []) : [];
    return gone
      .filter((what) => isNaming(order, what, isAll || isFilled(order)))
      .flatMap((what) => {
        const there = foundOn(before, what, order.days);
        // "The film studios on Thursday instead of Oxford", which is on Wednesday
        return there.length || order.do !== 'put' ? there : foundOn(before, what, null);
      });
  });
  const lost = before.days.map((day) =>
    visitsOf(day).filter(
      (stop) =>
        isGone(stop.stop_key) &&
        knownPlace(stop)?.type !== 'restaurant' &&
        !named.some(({ entry }) => entry.stop?.stop_key === stop.stop_key),
    ),
  );
  // "The film studios", on whichever day: nobody expects two museums to go for that.
  const isAnyDay = orders.some((one) => one.do === 'put' && !one.days && !one.instead && !one.when);
  // Who only has dinner at eight doesn't give up the concert for that.
  const isOfMeals = orders.every(
    (one) =>
      one.do === 'put' &&
      !!one.when &&
      one.what.every((what) => typeof what === 'object' && 'meal' in what),
  );
  const isFamous = (stop: TripStop) => worthOf(stop) >= FAMOUS;
  const isMuch = isAnyDay && (lost.flat().length >= 2 || lost.flat().some(isFamous));
  const isFreed = orders.some((one) => one.do === 'free');
  const isDear = (stop: TripStop) => isDayOut(stop) || (isFreed && isMust(stop));
  return lost
    .filter((stops) => isMuch || isOfMeals || stops.length >= MOST || stops.some(isDear))
    .flatMap((stops) => stops.map(({ name }) => name ?? ''));
}
