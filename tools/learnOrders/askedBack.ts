import type { Step } from '../../server/drafts/orders/net/listen';
import { isSight, type Token } from '../../server/drafts/orders/token';
import type { Message } from './stepsOf';

const otherDeeds = ['put', 'add', 'move', 'swap', 'instead', 'rather', 'days', 'hour'];

/**
 * The steps for what is asked back. "Drop the museum" is an order like others: only the plan has two of them.
 * Null where it isn't sure what such a message would be without the question.
 */
export function askedBack(about: string | undefined, { words, start }: Message): Step[] | null {
  const says = (...those: string[]) =>
    words.some(({ is }, at) => at >= start && those.includes(is));
  const first = (isSo: (word: Token) => boolean) =>
    words.findIndex((word, at) => at >= start && isSo(word));
  if (about === 'which') {
    const kind = first(({ is }) => is === 'kind' || is === 'kinds');
    const isDropped = says('drop', 'clear', 'no') && !says(...otherDeeds);
    return kind >= 0 && isDropped ? ['drop', 'own', kind] : null;
  }
  if (about === 'when') {
    const what = first((word) => isSight(word) || word.is === 'meal');
    if (what < 0) return null;
    return ['put', ...(words[what]!.is === 'kind' ? ['own'] : []), what];
  }
  const isOpen = !about || about === 'what';
  return isOpen && !says('?', 'place', 'kind', 'kinds', 'pick') ? ['ask'] : null;
}
