import { isTreat } from '../../../planner/guide/treats';
import type { TripWords } from '../../../planner/words/tripWords';
import { entriesOf } from '../../../trips/hours/dayEntries';
import type { Undone } from '../../orders/apply/together/carryOut';
import type { Order, Place, Read, What } from '../../orders/order';
import { says, type Token } from '../../orders/token';
import { visitsOf, type Plan } from '../../plan';
import { whatsOf } from '../remarks/asked';
import { pieceWith } from './pieceWith';

const keyOf = (what: What): string => {
  if (typeof what === 'string') return what;
  if ('place' in what) return what.place.key || what.place.name;
  return 'meal' in what ? what.meal : what.kind;
};

/** The part of a message in which an order was given: the one that names what it is about, and no other day. */
function partOf(order: Order, { said }: Read, orders: Order[]): Token[] | undefined {
  const isMeal = order.do === 'eat' && order.meal;
  const sought = isMeal ? [isMeal] : 'what' in order ? [order.what ?? []].flat().map(keyOf) : [];
  const isDish = ({ is, value }: Token) =>
    order.do === 'eat' && is === 'dish' && value === order.like;
  const isNamed = (part: Token[]) =>
    part.some(isDish) || part.flatMap(whatsOf).some((what) => sought.includes(keyOf(what)));
  const daysIn = (part: Token[]) =>
    part.flatMap(({ is, value }) => (is === 'days' ? `${value}` : []));
  const isOfDay = (part: Token[]) => daysIn(part).includes(`${order.days}`);
  const named = said.filter(isNamed);
  const fits = named.filter((part) => !daysIn(part).length || isOfDay(part));
  const [first, ...more] = fits.some(isOfDay) ? fits.filter(isOfDay) : fits;
  if (first && !more.length) return first;
  const own = said.length === orders.length ? said[orders.indexOf(order)] : undefined;
  const isOwn = own && (!named.length || isNamed(own) || isOfDay(own));
  return isOwn ? own : named.length === 1 ? named[0] : undefined;
}

/** Of a message that asks for several things, the part that couldn't be done; null where it was only one. */
function undonePart(order: Order | undefined, found: Read, message: string): string | null {
  if (!order || !('orders' in found) || found.orders.length < 2) return null;
  const own = partOf(order, found, found.orders) ?? [];
  return pieceWith(
    own.filter(({ is }) => is !== 'and' && is !== 'then').map(({ said }) => said),
    message,
  );
}

type Why = Partial<Undone> & { refused: string };

/** Why some of what a message asks for couldn't be done, with its own words. */
export function whyUndone(
  { order, refused: why }: Why,
  found: Read,
  message: string,
  words: TripWords,
  key: 'part_left' | 'part_undone' = 'part_left',
): string {
  const part = undonePart(order, found, message);
  return part ? words.say(key, { part, why }) : why;
}

/** Why nothing has been done: for one part of it, or each for its own reason. */
export const whyNothing = (
  { undone = [], ...first }: Why & { undone?: Undone[] },
  found: Read,
  message: string,
  words: TripWords,
): string =>
  undone.length
    ? [...new Set([first, ...undone].map((one) => whyUndone(one, found, message, words)))].join(
        '\n',
      )
    : whyUndone(first, found, message, words, 'part_undone');

/** "Michelangelo's David" names one place, and not the square that is called after him. */
const isOwner = (part: Token[], at: number) =>
  part[at + 1]?.said === "'s" && part[at + 2]?.is === 'place';

/** "Ice cream near the church" says where, and nothing is to become of the church. */
const isNear = (part: Token[], at: number) =>
  part[at - 1]?.is === 'near' || part[at + 1]?.is === '<near';

/** "No restaurants, because we're staying with family near Greenwich" */
const isInReason = (part: Token[], at: number) =>
  part.findLast(({ is }, index) => index < at && /^(?:because|but|so|\.)$/.test(is))?.is ===
  'because';

/** "Make the Colosseum day calmer", or the day after it: the place only says which day is meant. */
const isDayCalled = (said: Token[], orders: Order[], day: number) =>
  says(said, 'day') &&
  orders.some(
    (order) =>
      (order.do === 'day' || order.do === 'free' || order.do === 'ease') &&
      (order.days?.join() === `${day}` || order.days?.join() === `${day + 1}`),
  );

/** "The Forum and the Colosseum on different days": one goes to another day, and so the other one stays. */
const isParted = (orders: Order[], day: number) =>
  orders.some(
    ({ do: deed, days }) => deed === 'put' && days && days.length > 1 && !days.includes(day),
  );

const isOfTable = (order: Order) =>
  order.do === 'eat' ||
  ((order.do === 'put' || order.do === 'drop') &&
    order.what.every(
      (what) =>
        typeof what === 'object' && ('meal' in what || ('kind' in what && isTreat(what.kind))),
    ));

/** "The Met and the other museum on the same day", "dinner with a view of the castle": it is there already. */
const isBeside = (orders: Order[], day: number) =>
  orders.some(({ do: deed, days }) => (deed === 'put' || deed === 'eat') && !!days?.includes(day));

/** Places of the plan that a message names, and with which nothing was done: "the tower is for Tuesday" may be lost. */
export function leftSo({ said }: Read, orders: Order[], before: Plan, after: Plan): string[] {
  const meant = JSON.stringify(orders);
  const standsIn = ({ days }: Plan, key: string) =>
    days.flatMap((day, at) =>
      entriesOf(day).flatMap(({ stop, from }) => (stop?.stop_key === key ? `${at} ${from}` : [])),
    );
  const keys = said.flatMap((part) =>
    part.flatMap((one, at) =>
      // What only sounds like a name may be another word.
      one.is === 'place' &&
      one.by !== 'sound' &&
      !isOwner(part, at) &&
      !isNear(part, at) &&
      !isInReason(part, at)
        ? (one.value as Place).key
        : [],
    ),
  );
  return [...new Set(keys)].flatMap((key) => {
    const [place] = before.days.flatMap(visitsOf).filter((stop) => stop.stop_key === key);
    const isSame = `${standsIn(before, key)}` === `${standsIn(after, key)}`;
    const on = before.days.findIndex((day) => visitsOf(day).includes(place!));
    if (isDayCalled(said.flat(), orders, on) || isParted(orders, on) || isBeside(orders, on))
      return [];
    // "Two free hours after 7 Portes", where they have lunch
    const meal =
      before.days[on] && entriesOf(before.days[on]).find(({ stop }) => stop === place)?.meal;
    if (meal && meant.includes(JSON.stringify({ meal }))) return [];
    // "Dinner with a view of the Eiffel Tower"
    if (!meal && orders.every(isOfTable)) return [];
    return place?.name && isSame && !meant.includes(JSON.stringify(key)) ? place.name : [];
  });
}
