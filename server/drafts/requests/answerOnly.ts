import { isDone } from '../doing/isDone';
import { standingOf } from '../orders/apply/found';
import { afterDinner } from '../orders/apply/placing/putKind';
import { orElse } from '../orders/kindsOf';
import type { Order, Place, Read } from '../orders/order';
import type { NamedPlace } from '../orders/placeNames';
import { isAbout, isOnlyAbout } from '../orders/questionTopics';
import { isSight, isWhat, says, type Token } from '../orders/token';
import { keysOn, visitsOf, type Plan } from '../plan';
import { answered, refusal } from './replies/answered';
import { carryOutMessage } from './carryOutMessage';
import { isWondering } from './isWondering';
import type { Spoken, Understood } from './message';
import { isVague } from './replies/questions';
import type { Asked } from './remarks/asked';
import { askedBeside } from './remarks/askedBeside';
import { planTold } from './remarks/planTold';
import { offerRead, placeSaid, type Offer, type Reply } from './remarks/offer';
import {
  adviceIn,
  answerRemark,
  isForOpinion,
  isGoneOnFrom,
  isOnlyAsked,
  isSameAsked,
  knownOf,
  placeAsked,
  placeTold,
  questionOf,
  tableOffered,
  tablesNear,
} from './remarks/remarks';
import { remembered } from './remembered';
import { isAsked } from './wishes/besideQuestions';
import { roomMade } from './roomMade';

/** Whether a message only asks, tells or praises. */
export function isOnlyRemark(message: Understood): boolean {
  const { found, text, language, last } = message;
  // "Yes, do that", when that has been done, takes nothing back.
  if (last?.isDone && isOnlyAbout(text, 'yes', language)) return true;
  // "And what about the Picasso Museum?"
  if ('orders' in found)
    return (
      (found.orders.every(({ do: done }) => done === 'keep') &&
        (!found.orders.length || isSameAsked(withTrial(message)))) ||
      // "Would my dad manage the cliff walk?", and not "should we swap the two days?"
      (!isAbout(text, 'shouldWe', language) && isWondering(message) && !!answerKnown(message))
    );
  const tokens = found.said.flat();
  // "Sunday's fine", and not the answer to "which day?"
  const isPraise =
    says(tokens, 'praise') && tokens.every(({ is }) => /^(?:praise|days|meal|place|is)$/.test(is));
  if (isPraise && found.ask.about === 'what' && !(last && 'ask' in last.read)) return true;
  // "Our hotel is in Alfama, by the way."
  if (found.ask.about === 'what' && isAbout(text, 'staying', language)) return true;
  const isOpen = /^(?:word|what)$/.test(found.ask.about) && !isVague(tokens);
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
function offering(message: Understood, { reply, order, named }: Offer): Spoken {
  const { last } = message;
  const answer = remembered(message, refusal(reply), false);
  const open = {
    message: message.message,
    last: last && { ...last, open: undefined },
    offer: order,
  };
  const more = named?.[1] && { named };
  return { ...answer, said: { ...answer.said!, read: offerRead(order), open, ...more } };
}

/** A reply to what changes nothing. "Thanks" and "is it open then?" leave what was said before as it is. */
export function replyOnly(message: Understood, reply: Reply): Spoken {
  if (typeof reply !== 'string') return offering(message, reply);
  const { last, found } = message;
  const tokens = found.said.flat();
  const isNamed = tokens.some(isWhat);
  // "That was on Tuesday before, right?", and then "leave it there"
  const isOfOther = isNamed || !(last?.open || (last && says(tokens, 'it')));
  if (!isOfOther || !isGoneOnFrom(withTrial(message))) return { ...refusal(reply), said: last };
  const answer = remembered(message, refusal(reply), false);
  // "Shall I add the park?" may still be answered after another question.
  return last?.open ? { ...answer, said: { ...answer.said!, open: last.open } } : answer;
}

/** The place of the plan that a reply names, where that is only one. */
function toldIn(reply: string, { plan }: Understood): Place | null {
  const named = plan.days
    .flatMap(visitsOf)
    .filter(({ name, stop_key: key }) => name && key && reply.includes(name));
  const [one, ...more] = new Map(named.map((stop) => [stop.stop_key!, stop.name!]));
  return one && !more.length ? { key: one[0], name: one[1] } : null;
}

/** "Is the tower worth it?", and then "leave it out": the tower that the answer has named. */
function namedAs(read: Read, place: Place): Read {
  const named = placeSaid(place);
  const { kinds } = named.value as NamedPlace;
  const said = read.goesOn ?? [];
  // "Where are the best cherry blossoms?": in that park.
  const isOnly = said.filter(isSight).length === 1;
  const isMeant = ({ is, value }: Token) =>
    is === 'kind' && (isOnly || kinds.includes(value as string));
  const goesOn = said.map((token) => (isMeant(token) ? { ...named, said: token.said } : token));
  return { ...read, goesOn };
}

/** "Versailles, which day is best?", when all days are full: what could go for it. */
function roomAsked(message: Understood, known: Reply): Spoken | null {
  const { last } = message;
  const place = typeof known === 'string' ? placeAsked(withTrial(message), last?.read) : null;
  const none = place && message.words.say('no_room', { place: place.name });
  if (!place || typeof known !== 'string' || !none || !known.endsWith(none)) return null;
  const order: Order = { do: 'put', what: [{ place }], days: null };
  const room = roomMade(message, [order]);
  if (!room?.said?.open) return null;
  const reply = known.replace(none, room.reply);
  const [key = ''] = room.said.open.forRoom ?? [];
  const at = standingOf(message.plan, { key, name: '' })?.at;
  const offer: Order = { ...order, days: at === undefined ? null : [at] };
  const open = { ...room.said.open, offer };
  return { ...room, ...refusal(reply), said: { ...room.said, open } };
}

export function answerOnly(message: Understood): Spoken {
  const { found, words, last, text, language } = message;
  // "We have to be at the station by eight, is that fine?" changes nothing.
  if ('orders' in found && asksWhetherFits(message))
    return remembered(message, refusal(words.say('fits_plan', {})), false);
  // "What did that push out?"
  if (message.before && last?.isDone && isAbout(text, 'whatChanged', language))
    return {
      ...refusal(answered({ ...message, plan: message.before }, message.plan).reply),
      said: last,
    };
  // "Shall I make day 2 calmer?", and then "what would you do?"
  if (last?.open?.offer && isForOpinion(text, language))
    return { ...refusal(words.say('advice_do', {})), said: last };
  const asked = withTrial(message);
  const known = answerRemark(asked, message.last?.read);
  // "That one looks a bit stuffy, got anything livelier?"
  const isLost = 'ask' in found && found.ask.about === 'what';
  const isOpen = known === words.say('question_open', {});
  const room = roomAsked(message, known);
  if (room) return room;
  const isSilent = isOpen || known === words.say('nothing_asked', {});
  const offer =
    (isLost && isOpen ? tableOffered(asked) : null) ?? (isSilent ? placeTold(asked) : null);
  // "Can we also see the Borghese Gallery?"
  const isOther = (['advice', 'upstairs', 'inside'] as const).some((one) =>
    isAbout(text, one, language),
  );
  const isWish =
    isOpen && !isOther && says(found.said.flat(), 'can') && says(found.said.flat(), 'see');
  const isTold = isWish || known === words.say('nothing_asked', {});
  const planned = !offer && isTold ? planTold(message) : null;
  const answer = replyOnly(message, offer ?? planned ?? known);
  const question = questionOf(asked);
  const told = toldIn(answer.reply, message) ?? (question ? placeAsked(asked) : null);
  if (!question) return answer;
  // "Any good fish restaurant?", and then "that one for dinner": there is one by now.
  const said = answer.said ?? (told ? remembered(message, answer, false).said : undefined);
  if (!said) return answer;
  const read = told && said !== last ? namedAs(said.read, told) : said.read;
  return { ...answer, said: { ...said, read, question, ...(told && { told }) } };
}

const limiting = 'end begin free early'.split(' ');

/** "We land at one, is that enough time?", and not "can we finish by two to catch our train?" */
export function asksWhetherFits({ facts, text, language, found }: Understood): boolean {
  const tokens = found.said.flat();
  const isWish =
    limiting.includes(tokens[0]?.is ?? '') ||
    (says(tokens, 'can') && says(tokens, ...limiting) && !says(tokens, 'ask'));
  const isQuestion = isAsked(text, language) || isAbout(text, 'asked', language);
  return facts.length > 0 && isQuestion && !isWish && isAbout(text, 'matters', language);
}

/** What has been done, with the answer to what the message asks beside that. */
export function withAnswers(message: Understood, told: Spoken, now: Plan): Spoken {
  const isChanged = 'changes' in told.result;
  const isSame = isDone(told.reply, message.words);
  // "Our flight's at three. Will we manage Greenwich?" asks nothing beside that.
  const known =
    // "Yes please" to what an answer has offered has had that answer.
    (isChanged || isSame) && !message.offer && !asksWhetherFits(message)
      ? askedBeside(withTrial({ ...message, plan: now }), message.found)
      : null;
  if (!known || !told.said) return told;
  const { reply, order } = typeof known === 'string' ? { reply: known, order: undefined } : known;
  const open = order && { message: message.message, last: told.said, offer: order };
  return {
    ...told,
    reply: `${told.reply}\n${reply}`,
    said: { ...told.said, ...(open && { open }) },
  };
}

/** What else there is, where no such table is near; null where nothing is. */
export const otherTables = (message: Understood): Reply | null => tablesNear(withTrial(message));

/** "A nightclub", where the guide has none: what comes nearest to that, and late. */
export function nearestKind(message: Understood, refused: string): Offer | null {
  const { found, plan, words } = message;
  const order = 'orders' in found ? found.orders[0] : undefined;
  if (order?.do !== 'put' || JSON.stringify(order.what) !== '[{"kind":"club"}]') return null;
  const offer: Order = { ...order, what: [{ kind: orElse('club')! }], when: afterDinner };
  const now = withTrial(message).tried(offer);
  const before = keysOn(...plan.days);
  const [near] = (now?.days ?? []).flatMap((day, at) =>
    visitsOf(day).flatMap(({ stop_key: key, name }) =>
      key && name && !before.includes(key) ? { place: { key, name }, at } : [],
    ),
  );
  if (!near) return null;
  const { place, at } = near;
  const reply = [refused, words.say('offer_add', { place: place.name, day: at + 1 })].join('\n');
  return { reply, order: { ...offer, what: [{ place }], days: [at] } };
}

/** Nobody can tell what shall be different about a table: another one, perhaps. */
export const otherTable = (message: Understood): Reply | null => tableOffered(withTrial(message));

/** The place that a message describes, and perhaps wants; null where nobody can tell. */
export const placeMeant = (message: Understood): Reply | null => placeTold(withTrial(message));

/** What anybody could tell who knows the town, though the message wants something of the plan as well. */
export const adviceKnown = (message: Understood): string | null => adviceIn(withTrial(message));

/** The answer to a question that was taken for a wish; null where nobody has one. */
export const answerKnown = (message: Understood): Reply | null => knownOf(withTrial(message));
