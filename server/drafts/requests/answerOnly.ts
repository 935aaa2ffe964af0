import { refusal } from './replies/answered';
import type { Spoken, Understood } from './message';
import { isVague } from './replies/questions';
import { answerRemark, isGoneOnFrom, isOnlyAsked } from './remarks/remarks';
import { remembered } from './remembered';

/** Whether a message only asks, tells or praises. */
export function isOnlyRemark({ found, text }: Understood): boolean {
  if ('orders' in found) return !found.orders.length;
  const isOpen = /^(?:word|what)$/.test(found.ask.about) && !isVague(found.said.flat());
  return isOpen && isOnlyAsked(text);
}

/** A reply to what changes nothing. "Thanks" and "is it open then?" leave what was said before as it is. */
export const replyOnly = (message: Understood, reply: string): Spoken =>
  !message.last?.open && isGoneOnFrom(message)
    ? remembered(message, refusal(reply), false)
    : { ...refusal(reply), said: message.last };

export const answerOnly = (message: Understood): Spoken =>
  replyOnly(message, answerRemark(message, message.last?.read));
