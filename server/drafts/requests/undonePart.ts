import type { Order, Read, What } from '../orders/order';
import type { Token } from '../orders/token';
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
