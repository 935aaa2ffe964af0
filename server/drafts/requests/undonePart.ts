import type { Order, Read } from '../orders/order';
import { pieceWith } from './pieceWith';

/** Of a message that asks for several things, the part that couldn't be done; null where it was only one. */
export function undonePart(order: Order | undefined, found: Read, message: string): string | null {
  if (!order || !('orders' in found) || found.orders.length < 2) return null;
  const part = found.orders.length === found.said.length && found.said[found.orders.indexOf(order)];
  const own = part ? part.filter(({ is }) => is !== 'and' && is !== 'then') : [];
  return pieceWith(
    own.map(({ said }) => said),
    message,
  );
}
