import { entriesOf } from '../../trips/hours/dayEntries';
import type { Order, Place, Read, What } from '../orders/order';
import { says, type Token } from '../orders/token';
import { visitsOf, type Plan } from '../plan';
import { whatsOf } from './asked';
import { pieceWith } from './pieceWith';

const keyOf = (what: What): string => {
  if (typeof what === 'string') return what;
  if ('place' in what) return what.place.key || what.place.name;
  return 'meal' in what ? what.meal : what.kind;
};

/** The part of a message in which an order was given: the one that names what it is about. */
function partOf(order: Order, { said }: Read, orders: Order[]): Token[] | null {
  const sought = 'what' in order && order.what ? [order.what].flat().map(keyOf) : [];
  const isNamed = (part: Token[]) =>
    part.flatMap(whatsOf).some((what) => sought.includes(keyOf(what)));
  const named = said.filter(isNamed);
  if (named.length === 1) return named[0]!;
  const own = said.length === orders.length ? said[orders.indexOf(order)] : undefined;
  return own && (!named.length || isNamed(own)) ? own : null;
}

/** Of a message that asks for several things, the part that couldn't be done; null where it was only one. */
export function undonePart(order: Order | undefined, found: Read, message: string): string | null {
  if (!order || !('orders' in found) || found.orders.length < 2) return null;
  const own = partOf(order, found, found.orders) ?? [];
  return pieceWith(
    own.filter(({ is }) => is !== 'and' && is !== 'then').map(({ said }) => said),
    message,
  );
}

/** "Michelangelo's David" names one place, and not the square that is called after him. */
const isOwner = (part: Token[], at: number) =>
  part[at + 1]?.said === "'s" && part[at + 2]?.is === 'place';

/** "No restaurants, because we're staying with family near Greenwich" */
const isInReason = (part: Token[], at: number) =>
  part.findLast(({ is }, index) => index < at && /^(?:because|but|so|\.)$/.test(is))?.is ===
  'because';

/** "Make the Colosseum day calmer": the place only says which day is meant. */
const isDayCalled = (said: Token[], orders: Order[], day: number) =>
  says(said, 'day') &&
  orders.some(
    (order) =>
      (order.do === 'day' || order.do === 'free' || order.do === 'ease') &&
      order.days?.join() === `${day}`,
  );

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
      one.is === 'place' && one.by !== 'sound' && !isOwner(part, at) && !isInReason(part, at)
        ? (one.value as Place).key
        : [],
    ),
  );
  return [...new Set(keys)].flatMap((key) => {
    const [place] = before.days.flatMap(visitsOf).filter((stop) => stop.stop_key === key);
    const isSame = `${standsIn(before, key)}` === `${standsIn(after, key)}`;
    const on = before.days.findIndex((day) => visitsOf(day).includes(place!));
    if (isDayCalled(said.flat(), orders, on)) return [];
    return place?.name && isSame && !meant.includes(JSON.stringify(key)) ? place.name : [];
  });
}
