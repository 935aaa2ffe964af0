import { isRefused, type Order } from '../order';
import { ownWords } from './said';
import { isWishedLength, says } from './tokens/token';
import type { ReadWish, WrittenWish } from './wishesIn';

/** "St. Peter's" and "am 3. Mai" end nothing. */
const sentenceEnd = String.raw`(?<=\p{L}{3}[.!…])\s+|(?<=[。！])(?=.)`;
export const sentences = new RegExp(sentenceEnd, 'u');
const and = '(?:and|und|et|y)';
const clauses = new RegExp(
  String.raw`${sentenceEnd}|\s*[,;،、，；]\s*(?:${and}\s+)?|\s+${and}\s+`,
  'iu',
);
/** Longer messages tell a story. */
const mostParts = 6;

function partsOf(wish: WrittenWish, end: RegExp): WrittenWish[] {
  const parts = wish.text.split(end).filter(Boolean);
  return parts.length > mostParts ? [wish] : parts.map((text) => ({ ...wish, text }));
}

type Reader = (wish: WrittenWish) => ReadWish;

const isClear = ({ read }: ReadWish) => !read.question && read.orders.length > 0;

/** What no plan can become: that takes another trip, other travellers or another bed. */
const isOfTrip = (order: Order) => isRefused(order, 'towns', 'length', 'travelers', 'hotel');

/** "Two more days, a child more, and drop the Louvre": what is of the trip is apart from what is of its plan. */
export function tripApart(wish: WrittenWish, readAs: Reader): WrittenWish[] {
  const parts = partsOf(wish, clauses);
  if (parts.length < 2) return [wish];
  const whole = readAs(wish);
  // "Four days in this heat kill me. A beach on Tuesday" asks for the beach alone.
  const isPlan = isClear(whole) && !whole.read.orders.some(isOfTrip);
  const ofTrip = parts.filter((part) => {
    const found = readAs({ ...part, text: part.text.replace(/[.!…。！]$/u, '') });
    const { orders } = found.read;
    const own = ownWords(found.read);
    // "I don't like the restaurant, find another one" wants no other bed.
    const isWished = orders.some((order) => isRefused(order, 'hotel'))
      ? says(own, 'hotel')
      : !isPlan ||
        orders.some((order) => isRefused(order, 'travelers')) ||
        isWishedLength(own) ||
        says(own, 'more', 'less', 'longer', 'add');
    return isWished && isClear(found) && orders.every(isOfTrip);
  });
  const others = parts.flatMap((part) => (ofTrip.includes(part) ? [] : part.text));
  if (!ofTrip.length || !others.length) return ofTrip.length ? ofTrip : [wish];
  const rest = { ...wish, text: others.join(', ') };
  return isClear(readAs(rest)) ? [rest, ...ofTrip] : [wish];
}

/**
 * The sentences of a wish, where they are wishes of their own: each has its day, or together they aren't clear
 * and some alone are, as in "Drop the Zorblat. Dinner at seven". Else one may go on from the other.
 */
export function sentencesApart(wish: WrittenWish, readAs: Reader): WrittenWish[] {
  const parts = partsOf(wish, sentences);
  if (parts.length < 2) return [wish];
  const clear = parts.map(readAs).filter(isClear);
  const areDated =
    clear.length === parts.length &&
    clear.every(({ read }) => read.orders.every(({ days }) => days));
  return clear.length && (areDated || readAs(wish).read.question) ? parts : [wish];
}
