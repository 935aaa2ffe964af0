import { isWished } from '../../hours/askedHours';
import { foundOn, standingOf } from '../../orders/apply/found';
import { kindsOf } from '../../orders/kindsOf';
import type { Order, Place, Read, What } from '../../orders/order';
import type { NamedPlace } from '../../orders/placeNames';
import { isSight, says, type Token } from '../../orders/token';
import type { Plan } from '../../plan';

/** With these, all that the last message has asked for is meant. */
const ofAll = ['only', 'keep', 'undo', 'all', 'rest', 'correct', 'rather', 'instead'];
const dropping = ['drop', 'no', 'busy'];

const placesOf = (order: Order): Place[] => {
  const what: What[] = 'what' in order ? (order.what ?? []) : [];
  return what.flatMap((one) => (typeof one === 'object' && 'place' in one ? one.place : []));
};

/** "No, the Forum" is one, and "no, the opera too" isn't. */
function isCorrection([first = [], ...more]: Token[][]): boolean {
  const tokens = [first, ...more].flat();
  const isNo = first.length === 1 && /^(?:no|not)$/.test(first[0]!.is);
  return says(tokens, ...ofAll) || (isNo && !says(tokens, 'also'));
}

const isMentioned = ({ key, name }: Place, tokens: Token[]) =>
  tokens.some(({ is, value }) =>
    is === 'place'
      ? (value as Place).key === key
      : /^kinds?$/.test(is) && kindsOf(name).includes(value as string),
  );

/** What the last message has asked for and this one doesn't speak of: it is to stay as it was said. */
function othersOf(now: Read, last: Read): Order[] {
  if (!('orders' in now) || !('orders' in last) || isCorrection(now.said)) return [];
  const tokens = now.said.flat();
  const named = now.orders.flatMap(placesOf).map(({ key }) => key);
  return last.orders.filter((order) => {
    const places = placesOf(order);
    const isSpoken = places.some(({ key }) => named.includes(key));
    // "Not the Orsay", and then "the Carnavalet": both are about what stays.
    const isSameDeed = order.do !== 'keep' && now.orders.some((one) => one.do === order.do);
    // "The opera", and then "the market", is another answer; "we don't want the market" is another wish.
    const isOther = !isSameDeed || (order.do === 'drop' && says(tokens, ...dropping));
    const isOpen = order.do !== 'drop' && last.orders.length === 1;
    const isLeft = !places.some((place) => isMentioned(place, tokens));
    return places.length > 0 && !isSpoken && isOther && !isOpen && isLeft;
  });
}

/**
 * "Drop the opera", and then "the cemetery is still there, we don't want it": that takes the place of nothing, and the
 * opera stays out.
 */
export const isAnother = (now: Read, last: Read): boolean =>
  'orders' in last && last.orders.length > 0 && othersOf(now, last).length === last.orders.length;

/** "Tofuku-ji, too", and then "Kiyomizu-dera after dinner": what stands there already takes the place of nothing new. */
export const isOfOther = (now: Read, last: Read, before: Plan): boolean =>
  'orders' in now &&
  'orders' in last &&
  now.orders.length > 0 &&
  !isCorrection(now.said) &&
  !says(now.said.flat(), 'not', 'other') &&
  now.orders.every((order) => {
    const places = order.do === 'put' && !order.instead ? placesOf(order) : [];
    return places.length > 0 && places.every((place) => standingOf(before, place));
  }) &&
  last.orders.every((order) => {
    const named = now.orders.flatMap(placesOf).map(({ key }) => key);
    const places = placesOf(order);
    const isNew = order.do === 'put' && places.every((place) => !standingOf(before, place));
    return isNew && places.length > 0 && !places.some(({ key }) => named.includes(key));
  });

const whatOf = ({ is, value }: Token): What =>
  is === 'place' ? { place: value as Place } : { kind: `${value as string}` };

const isMealIn = (order: Order): boolean =>
  order.do === 'eat' ||
  ((order.do === 'put' || order.do === 'drop') &&
    order.what.every((one) => typeof one === 'object' && 'meal' in one));

/**
 * "The zoo on Tuesday", "pizza on Monday", and then "no, the zoo was meant for Wednesday": that corrects what was wished
 * for before the last message, which stays.
 */
export function isOfEarlier({ said }: Read, last: Read, before: Plan): boolean {
  const tokens = said.flat();
  const orders = 'orders' in last ? last.orders : [];
  const sights = tokens.filter(isSight);
  // "No, at Da Enzo" is about dinner.
  const isEaten = ({ is, value }: Token) =>
    /^(?:meal|dish|tables)$/.test(is) ||
    (is === 'place' && !!(value as NamedPlace).kinds?.includes('table'));
  if (!sights.length || !orders.length || tokens.some(isEaten)) return false;
  const days = tokens.flatMap(({ is, value }) => (is === 'days' ? (value as number[]) : []));
  const isOtherDay = (order: Order) =>
    days.length > 0 && !!order.days?.length && !order.days.some((at) => days.includes(at));
  // What has been asked for stands on its day.
  const isAskedFor = sights.some((sight) =>
    foundOn(before, whatOf(sight), null).some(({ entry, at }) => isWished(before.days[at]!, entry)),
  );
  return orders.every((one) =>
    isMealIn(one) || /^(?:day|free|ease)$/.test(one.do)
      ? isOtherDay(one) || isAskedFor
      : isOtherDay(one) && isAskedFor,
  );
}

/** "The palace on Friday, and no opera", and then "Thursday, please": the opera stays out. */
export const withOthers = (now: Read, last: Read): Read =>
  'orders' in now ? { ...now, orders: [...othersOf(now, last), ...now.orders] } : now;
