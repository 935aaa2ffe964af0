import { isMark } from '../../orders/token';
import type { Understood } from '../message';

/**
 * "An hour less in the museum", and then "make that two pubs": who speaks of something else doesn't ask for the same once
 * more, though nothing else was understood.
 */
export function isSaidAgain({ found, last }: Understood): boolean {
  if (!last?.isDone || !('orders' in found) || !('orders' in last.read)) return false;
  const { goesOn = [], orders, said } = found;
  const isUsed = (is: string, word: string) =>
    goesOn.some((token) => token.is === is && token.said === word);
  return (
    JSON.stringify(orders) === JSON.stringify(last.read.orders) &&
    said.flat().some((token) => isMark(token) && !isUsed(token.is, token.said))
  );
}
