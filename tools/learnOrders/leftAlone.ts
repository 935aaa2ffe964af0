import type { Step } from '../../server/drafts/orders/net/listen';
import { askedBack, hears } from './askedBack';
import type { Message } from './stepsOf';

/**
 * The steps for a message of the tests that leaves the plan as it is. Some of these ask for something all the same,
 * and only this plan doesn't have the place or the day: nobody would learn from them what "add" means.
 */
export function leftAlone(message: Message): Step[] | null {
  if (hears(message, '??')) return [];
  const isElsewhen = hears(message, 'date', 'beyond');
  // "Don't drop the castle" keeps it.
  const isKept = hears(message, 'not') && hears(message, 'drop');
  if ((isElsewhen || isKept) && hears(message, 'add', 'drop', 'swap', 'begin', 'put', 'move'))
    return null;
  const isWish = hears(
    message,
    'add',
    'drop',
    'clear',
    'swap',
    'turn',
    'instead',
    'put',
    'move',
    'out',
  );
  const isStrange = hears(message, '?') && !hears(message, 'ask', 'if');
  return isWish && isStrange ? askedBack('word', message) : [];
}
