import { isTreat } from '../../planner/guide/treats';
import { entriesOf, isSame } from '../../trips/hours/dayEntries';
import type { Order } from '../orders/order';
import { beginsWith, isAbout, isAsNow, isOnlyAbout, without } from '../orders/questionTopics';
import type { NamedPlace } from '../orders/placeNames';
import { isSight, isWhat, says, type Token } from '../orders/token';
import type { Plan } from '../plan';
import { refusal } from './replies/answered';
import type { Heard, Said, Spoken, Understood } from './message';
import { muchLost } from './muchLost';
import { offerRead } from './remarks/offer';
import { proposedOnly } from './proposedOnly';
import { remembered } from './remembered';

/** What they have tickets for, and wouldn't be there at its hour, though the message names something else. */
function bookingsMissed(orders: Order[], before: Plan, after: Plan): string[] {
  const named = JSON.stringify(orders);
  return before.days.flatMap((day, at) => {
    const now = entriesOf(after.days[at]!);
    return entriesOf(day).flatMap((entry) => {
      const { stop, from } = entry;
      const key = stop?.stop_key ?? '';
      const isBooked = !!stop?.booking || !!day.content.asked?.booked?.includes(key);
      const isMeant = named.includes(JSON.stringify(key));
      const isThere = now.some((one) => isSame(one, entry) && one.from === from);
      return isBooked && from !== null && !isMeant && !isThere ? (stop?.name ?? []) : [];
    });
  });
}

/** What is to be asked before a message is carried out; null where nobody would mind. */
function whatToAsk(message: Understood, orders: Order[], now: Plan): string | null {
  const { found, plan, base, isInstead, words } = message;
  const proposed = proposedOnly(message, orders, now);
  if (proposed) return proposed;
  const missed = bookingsMissed(orders, plan, now);
  if (missed.length) return words.say('ask_booked', { places: words.list(missed) });
  // What the last message has put there isn't lost with it.
  const lost = muchLost(found, orders, isInstead ? base : plan, now);
  return lost.length ? words.say('ask_loss', { places: words.list(lost) }) : null;
}

/** Whether something new, on whichever day, would cost much: another day may have room for it at a lower price. */
export const isDear = (message: Understood, orders: Order[], now: Plan): boolean =>
  orders[0]?.do === 'put' && !orders[0].days && whatToAsk(message, orders, now) !== null;

/** Asks before much is lost that a message doesn't name, unless they know that; the message waits for a "yes". */
export function askFirst(message: Understood, orders: Order[], now: Plan): Spoken | null {
  const first = message.isSure || isAgreed(message) ? null : whatToAsk(message, orders, now);
  if (!first) return null;
  const { last } = message;
  const answer = remembered(message, refusal(first));
  const open = { message: message.message, last: last && { ...last, open: undefined } };
  return { ...answer, said: { ...answer.said!, open } };
}

/** "Yes please", "could you do that?", "OK, change it" */
export const isYes = ({ text, language }: Heard): boolean =>
  isOnlyAbout(text, 'yes', language) ||
  (isAbout(text, 'canDo', language) &&
    !/\p{L}/u.test(without(text, ['canDo', 'yes', 'thanks'], language)));

/** "Swap it for somewhere he can eat", "find one that does, then": that has just been proposed. */
const isSwapped = (tokens: Token[]) =>
  says(tokens, 'swap', 'turn', 'add', 'put') &&
  !tokens.some((one) => isWhat(one) || /^(?:days|part|dish)$/.test(one.is));

/** "Sunday's fine", "the market sounds good", when a park has been proposed for Saturday */
function isOfOther(tokens: Token[], { open }: Said): boolean {
  const offer = open?.offer;
  const offered = offer ? (offerRead(offer).goesOn ?? []) : [];
  const isOffered = ({ is, value }: Token) =>
    offered.some((one) => {
      if (one.is !== 'place') return false;
      const { key, kinds } = one.value as NamedPlace;
      if (is === 'place') return (value as NamedPlace).key === key;
      const kind = `${value as string}`;
      return kinds.includes(kind) || (kinds.includes('table') && (isTreat(kind) || kind === 'bar'));
    });
  return tokens.some((token) =>
    token.is === 'days'
      ? `${token.value as number[]}` !== `${offer?.days ?? ''}`
      : isSight(token) && !isOffered(token),
  );
}

/** "Sounds good, but my husband doesn't eat fish": of a square, that says no "no". */
function agreedIn(tokens: Token[], { open }: Said): Token[] {
  const but = tokens.findIndex(({ is }) => is === 'but');
  const offered = open?.offer ? (offerRead(open.offer).goesOn ?? []) : [];
  const isTable = offered.some(({ is }) => /^(?:table|meal)$/.test(is));
  return but > 0 && says(tokens.slice(but), 'dish') && !isTable ? tokens.slice(0, but) : tokens;
}

/** "Let's see it, if it's open" */
const isSeen = (tokens: Token[]): boolean =>
  says(tokens, 'want') &&
  says(tokens, 'see') &&
  says(tokens, 'it') &&
  !tokens.some((one) => isWhat(one) || /^(?:days|part|hour|dish)$/.test(one.is));

/** "Ooh yes, that would be lovely" is all that it takes where something has been proposed. */
export const isTaken = ({ text, language, last, found }: Understood): boolean =>
  !!(last?.open?.offer ?? last?.open?.isSecond) &&
  ('orders' in found ? !found.orders.length : found.ask.about === 'what') &&
  (isAbout(text, 'yes', language) || isSwapped(found.said.flat()) || isSeen(found.said.flat())) &&
  !/[?？؟]/.test(text) &&
  !isOfOther(found.said.flat(), last!) &&
  !isAsNow(text, found.said.flat(), language) &&
  !says(agreedIn(found.said.flat(), last!), 'no', 'not');

/** "Only if Oxford goes", and then "leave Oxford out": what makes room for a wish is given up for it. */
export const isGivenUp = ({ last, found }: Understood): boolean =>
  !!last?.open?.forRoom?.length &&
  'orders' in found &&
  found.orders.length === 1 &&
  found.orders[0]!.do === 'drop' &&
  last.open.forRoom.every((key) => JSON.stringify(found.orders).includes(JSON.stringify(key)));

/** What waits for a "yes". */
function offered({ open, read }: Said): Order[] {
  if (open?.offer) return [open.offer];
  return open && !open.forRoom && 'orders' in read ? read.orders : [];
}

/** "Yes, and dinner at eight": they know what it takes away. */
const isAgreed = ({ text, language, last }: Understood): boolean =>
  !!last && offered(last).length > 0 && beginsWith(text, 'yes', language);

/** "Something for the kids instead", and then "yes, and put the zoo in there": that is what they want. */
function withChosen(offers: Order[], orders: Order[]): Order[] {
  const [offer, own] = [offers[0]!, orders[0]];
  const isOpen = offer.do === 'put' && JSON.stringify(offer.what).startsWith('[{"kind"');
  const isChosen =
    own?.do === 'put' && !own.days && !own.instead && JSON.stringify(own.what).includes('"place"');
  return isOpen && isChosen && offers.length === 1
    ? [{ ...offer, what: own.what }, ...orders.slice(1)]
    : [...offers, ...orders];
}

/** "Yes, and dinner at eight that day": what has been proposed is wanted as well. */
export function withOffer({ text, language, last, found }: Understood, orders: Order[]): Order[] {
  const offers = last ? offered(last) : [];
  const isSame = offers.some(
    (offer) =>
      'what' in offer &&
      !!offer.what?.length &&
      JSON.stringify(orders).includes(JSON.stringify(offer.what[0])),
  );
  // "Perfect. Dinner near there, too" is about what has just been done.
  const isPraise = !!last?.isDone && says(found.said.flat(), 'praise');
  const isMore =
    offers.length > 0 &&
    !isSame &&
    !isPraise &&
    !found.isInstead &&
    beginsWith(text, 'yes', language);
  return isMore ? withChosen(offers, orders) : orders;
}

/** "No, we don't like ice cream" takes back no other change, and "maybe later" is about no hour. */
const isDeclined = ({ text, language, last, found }: Understood): boolean =>
  !!last?.open?.offer &&
  // After a change, that is what they take back.
  !last.isDone &&
  'orders' in found &&
  found.orders.length > 0 &&
  !says(found.said.flat(), 'undo') &&
  !isAbout(text, 'yes', language) &&
  found.orders.every(
    (order) => order.do === 'undo' || (order.do === 'put' && order.when?.by !== undefined),
  );

/** "No", "no, leave it" */
export function isNo(message: Understood): boolean {
  const tokens = message.found.said.flat();
  const isRest = ({ is }: Token) => /^(?:no|not|keep|it|thanks|praise)$/.test(is);
  return isDeclined(message) || (says(tokens, 'no') && tokens.every(isRest));
}
