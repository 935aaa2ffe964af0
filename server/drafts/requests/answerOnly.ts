import type { Place } from '../orders/order';
import { visitsOf } from '../plan';
import { refusal } from './replies/answered';
import { carryOutMessage } from './carryOutMessage';
import type { Spoken, Understood } from './message';
import { isVague } from './replies/questions';
import type { Asked } from './remarks/asked';
import { offerRead, type Offer, type Reply } from './remarks/offer';
import {
  adviceIn,
  answerRemark,
  isGoneOnFrom,
  isOnlyAsked,
  isSameAsked,
  knownOf,
  placeTold,
  questionOf,
  tableOffered,
  tablesNear,
} from './remarks/remarks';
import { remembered } from './remembered';

/** Whether a message only asks, tells or praises. */
export function isOnlyRemark(message: Understood): boolean {
  const { found, text, language } = message;
  // "And what about the Picasso Museum?"
  if ('orders' in found)
    return (
      found.orders.every(({ do: done }) => done === 'keep') &&
      (!found.orders.length || isSameAsked(withTrial(message)))
    );
  const isOpen = /^(?:word|what)$/.test(found.ask.about) && !isVague(found.said.flat());
  return isOpen && (isOnlyAsked(text, language) || isSameAsked(withTrial(message)));
}

/** The message with what would become of the plan if its answer proposed something. */
function withTrial(message: Understood): Understood & Asked {
  const own = { ...message, base: message.plan, isInstead: false };
  return {
    ...message,
    plan: { ...message.plan, unwanted: message.last?.unwanted },
    tried(offer) {
      const done = carryOutMessage({ ...own, found: offerRead(offer) }, [offer]);
      return 'told' in done && !done.undone?.length ? done.plan : null;
    },
  };
}

/** A reply that proposes something waits for a "yes"; "on Tuesday, then" is about that as well. */
function offering(message: Understood, { reply, order }: Offer): Spoken {
  const { last } = message;
  const answer = remembered(message, refusal(reply), false);
  const open = {
    message: message.message,
    last: last && { ...last, open: undefined },
    offer: order,
  };
  return { ...answer, said: { ...answer.said!, read: offerRead(order), open } };
}

/** A reply to what changes nothing. "Thanks" and "is it open then?" leave what was said before as it is. */
export function replyOnly(message: Understood, reply: Reply): Spoken {
  if (typeof reply !== 'string') return offering(message, reply);
  return !message.last?.open && isGoneOnFrom(withTrial(message))
    ? remembered(message, refusal(reply), false)
    : { ...refusal(reply), said: message.last };
}

/** The place of the plan that a reply names, where that is only one. */
function toldIn(reply: string, { plan }: Understood): Place | null {
  const named = plan.days
    .flatMap(visitsOf)
    .filter(({ name, stop_key: key }) => name && key && reply.includes(name));
  const [one, ...more] = new Map(named.map((stop) => [stop.stop_key!, stop.name!]));
  return one && !more.length ? { key: one[0], name: one[1] } : null;
}

export function answerOnly(message: Understood): Spoken {
  const { found, words } = message;
  const asked = withTrial(message);
  const known = answerRemark(asked, message.last?.read);
  // "That one looks a bit stuffy, got anything livelier?"
  const isLost = 'ask' in found && found.ask.about === 'what';
  const isOpen = known === words.say('question_open', {});
  const isSilent = isOpen || known === words.say('nothing_asked', {});
  const offer =
    (isLost && isOpen ? tableOffered(asked) : null) ?? (isSilent ? placeTold(asked) : null);
  const answer = replyOnly(message, offer ?? known);
  const question = questionOf(asked);
  const told = toldIn(answer.reply, message);
  return answer.said && question
    ? { ...answer, said: { ...answer.said, question, ...(told && { told }) } }
    : answer;
}

/** What else there is, where no such table is near; null where nothing is. */
export const otherTables = (message: Understood): Reply | null => tablesNear(withTrial(message));

/** Nobody can tell what shall be different about a table: another one, perhaps. */
export const otherTable = (message: Understood): Reply | null => tableOffered(withTrial(message));

/** The place that a message describes, and perhaps wants; null where nobody can tell. */
export const placeMeant = (message: Understood): Reply | null => placeTold(withTrial(message));

/** What anybody could tell who knows the town, though the message wants something of the plan as well. */
export const adviceKnown = (message: Understood): string | null => adviceIn(withTrial(message));

/** The answer to a question that was taken for a wish; null where nobody has one. */
export const answerKnown = (message: Understood): Reply | null => knownOf(withTrial(message));
