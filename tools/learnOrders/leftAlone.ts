import type { Step } from '../../server/changes/read/net/listen';
import { askedBack, hears } from './askedBack';
import type { Message } from './daysIn';

/**
 * The steps for a message of the tests that leaves the plan as it is. Some of these ask for something all the same,
 * and only this plan doesn't have the place or the day: nobody would learn from them what "add" means.
 */
export function leftAlone(message: Message): Step[] | null {
  if (hears(message, '??')) return [];
  const isNot = hears(message, 'not');
  // "Start at eleven tomorrow", and not "school starts on 10 May"
  const isDeed =
    hears(message, 'add', 'drop', 'swap', 'put', 'move') ||
    (hears(message, 'begin') && hears(message, 'hour'));
  const isElsewhen = hears(message, 'date', 'beyond') && isDeed && !isNot;
  // "Don't drop the castle" keeps it.
  const isKept = isNot && hears(message, 'drop');
  // "Monday is perfect, but dinner at eight" is only open where no day is meant.
  const isOpen = hears(message, 'but') && hears(message, 'meal') && hears(message, 'hour');
  if (isElsewhen || isKept || isOpen) return null;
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
