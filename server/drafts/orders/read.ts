import { canFollow } from '../../../src/sentences/koreanParticles';
import { plainText } from '../../planner/words/plainText';
import { isOnlyNamed, isOnlyPraise, isVague, says } from './asides';
import { areReasons, withTheirKind } from './complaints';
import { byEar } from './ear/byEar';
import { deedOf } from './ear/deedOf';
import { deedTold } from './ear/deedTold';
import { onShortDay } from './nearHour';
import { partsOf } from './partsOf';
import { follow } from './follow';
import { heard } from './heard';
import type { Days, Order, Read } from './order';
import { withPastHours } from './pastHour';
import { isOnlyQuestion } from './questionTopics';
import { readParts, type Listen } from './readParts';
import type { SeenPlan } from './seenPlan';
import { dayNamed, ofTrip, once, withDays } from './whichDays';
import { told } from './told';
import { areVerbsLast, type Language } from './wordsOf';
import { isMark, isWhat, type Token } from './token';

const hasOrders = (found: Read) => 'orders' in found && found.orders.length > 0;

const daysIn = (part: Token[] = []) =>
  (part.find(({ is }) => is === 'days')?.value as number[] | undefined) ?? null;
/** "And dinner at ten that day": the one that the last message was about, also where only its sight tells which. */
function daysAround(tokens: Token[], before: Read | undefined, plan: SeenPlan): Days {
  const isMore = /^(?:and|also)$/.test(tokens[0]?.is ?? '') || says(tokens, 'there');
  if (!isMore || !before || !('orders' in before)) return daysIn(before?.said.at(-1));
  if (!before.orders.length) return daysIn(before.said.flat());
  return before.orders.at(-1)?.days ?? before.on ?? null;
}

interface Around {
  /** What "it" stands for. */
  last?: Token[];
  days: Days;
  listen?: Listen;
}

/** "Free time" has to be some time. */
const isEmpty = (order: Order) => order.do === 'free' && Object.keys(order).length === 2;

/** "Skip dinner" is asked back, and "skip dinner every day" isn't. */
const isMealOff = (order: Order) =>
  order.do === 'drop' && order.what.some((what) => typeof what === 'object' && 'meal' in what);

/** "Every day" is the whole trip. */
const wholeTrip = (order: Order, { days }: SeenPlan): Order =>
  order.days?.length === days.length && order.do !== 'keep' && !isMealOff(order)
    ? { ...order, days: null }
    : order;

/** The day that the traveller has before their eyes is meant where none is named. */
const onOpenDay = (order: Order, { openDay }: SeenPlan): Order =>
  openDay === undefined || order.days || ofTrip.includes(order.do)
    ? order
    : { ...order, days: [openDay] };

function readOnce(parts: Token[][], plan: SeenPlan, { last = [], days, listen }: Around): Read {
  const found = readParts(parts, last, plan, says(parts.flat(), 'there') ? days : null, listen);
  if ('ask' in found) return { said: parts, ask: found.ask };
  const said = found.made.map(({ tokens }) => tokens);
  // "My parents come on Thursday" – "So less walking that day"
  if (!said.length) return { said: parts, orders: [] };
  const [unclear] = found.made.flatMap((one) => one.unclear);
  if (unclear) return { said, ask: unclear };
  const areOnlyReasons = areReasons(found.made);
  const asked = withDays(withTheirKind(found.made), plan, found.told, days).map((order, at) =>
    onShortDay(order, found.made[at]!.tokens, plan),
  );
  const orders = once(asked.filter((_, at) => !areOnlyReasons[at])).map((order) =>
    onOpenDay(order, plan),
  );
  // "Begin at ten that day", and nobody knows which
  const isThere = says(parts.flat(), 'there') && plan.days.length > 1;
  const isVague = orders.some(
    (order) =>
      !order.days &&
      (found.told.praised.length > 0 || isEmpty(order) || (isThere && order.do === 'day')),
  );
  if (isVague) return { said, ask: { about: 'day' } };
  const isAlways = said.some((part) => says(part, 'each'));
  // "We've got church on Sunday, start at eleven": the next message is about that day, too.
  const { days: toldDays } = found.told;
  const whole = said.map((part, at) =>
    toldDays && asked[at]!.days === toldDays && !says(part, 'days')
      ? [...part, { is: 'days', value: toldDays, said: '' }]
      : part,
  );
  return { said: whole, orders: isAlways ? orders.map((order) => wholeTrip(order, plan)) : orders };
}

const withoutReason = (part: Token[]) => part.filter(({ is }) => is !== 'so' && is !== 'because');

/** "It will be hot, so move the castle": what stands beside "so" only tells why, where anything else is said. */
function readAll(parts: Token[][], plan: SeenPlan, around: Around = { days: null }): Read {
  const found = readOnce(parts, plan, around);
  if (hasOrders(found)) return found;
  const other = readOnce(parts.map(withoutReason), plan, around);
  return hasOrders(other) ? other : found;
}

/** "No, Thursday", "actually, make it nine" */
const isCorrection = ([first, second]: Token[]) =>
  first?.is === 'correct' || (/^(?:no|not)$/.test(first?.is ?? '') && second?.is === ',');

function readAfter(tokens: Token[], plan: SeenPlan, areLast: boolean, before?: Read): Read {
  const isCorrected = !!before && isCorrection(tokens);
  const alone = readAll(partsOf(tokens, areLast), plan, {
    last: before?.said.at(-1),
    days: daysAround(tokens, before, plan),
  });
  const together = before && follow(tokens, before, plan);
  // "At nine" changes the last order, and "lunch at one" is another, as is "and soba in the evening".
  const isOther =
    says(tokens, 'dish') &&
    (tokens[0]?.is === 'and' ||
      (says(tokens, 'days') && says(before?.said.flat() ?? [], 'days')) ||
      (says(tokens, 'part') && !says(before?.said.flat() ?? [], 'dish')));
  const goesOn = isCorrected || (!!before && 'ask' in before) || (!tokens.some(isWhat) && !isOther);
  if (together && (goesOn || !hasOrders(alone))) {
    // "And Tuesday" is one more.
    const isMore = tokens[0]?.is === 'and' || (!isCorrected && says(tokens, 'also'));
    const isNew = ({ value }: Token) => tokens.some((one) => isMark(one) && one.value === value);
    const parts = isMore ? together.filter((part) => part.some(isNew)) : together;
    return { ...readAll(parts, plan), ...(!isMore && { isInstead: true }) };
  }
  const isUndone = 'orders' in alone && alone.orders.some((order) => order.do === 'undo');
  return isCorrected && hasOrders(alone) && !isUndone ? { ...alone, isInstead: true } : alone;
}

/** Behind "디즈니랜드도" stands "too", and "강화도" is an island. */
const particle =
  /(?<=\p{Script=Hangul}{2})(?:에는|에서|으로|까지|부터|하고|은|는|을|를|에|엔|랑)$|(?<=\p{Script=Hangul}{4})도$/u;
/** A strange word as the traveller has written it. */
function written(said: string, text: string): string {
  // Chinese has no blanks around "COEX".
  const words = text.match(/[\p{Script=Latin}\p{M}\d'’-]+|[\p{L}\p{M}\d'’-]+/gu) ?? [];
  const isJoined = /^[\p{Script=Han}\p{Script=Katakana}]/u.test(said);
  const isSaid = (word: string) => plainText(word) === said;
  const holds = (word: string) => plainText(word).includes(said);
  const found = (!isJoined && (words.find(isSaid) ?? words.find(holds))) || said;
  return found.replace(particle, (end, at: number) =>
    canFollow(found.slice(0, at), end) ? '' : end,
  );
}

/**
 * So likely, a message asks for one thing, or for nothing, though its words make something else, and asks for
 * something, though they make nothing.
 */
const [CERTAIN, STILL_MEANT] = [0.965, 0.93];
/** "A rest at the hotel" is too short for a story. */
const fewest = 3;

/** What was read, where it doesn't sound like something else; and what nobody could read, as it sounds. */
function asHeard(found: Read, tokens: Token[], plan: SeenPlan, language: Language): Read {
  const isOpen = 'ask' in found && (found.ask.about === 'word' || found.ask.about === 'what');
  const parts = partsOf(tokens, areVerbsLast(language));
  if (isOpen || !('ask' in found || hasOrders(found))) {
    const sure = isOpen ? undefined : STILL_MEANT;
    const orders = byEar(parts, plan, language, sure)?.map((one) => onOpenDay(one, plan));
    const [order] = orders ?? [];
    // "Only the castle, nothing else" sounds like leaving something out, and isn't about the castle.
    const isContrary =
      (says(parts.flat(), 'drop') && order?.do === 'put' && !order.instead) ||
      (says(parts.flat(), 'only') && order?.do === 'drop' && !order.but);
    if (orders && !isContrary && (orders.length || isOpen)) return { said: parts, orders };
    if (!isOpen || deedOf(parts.flat(), language).deed !== 'several') return found;
    const listen: Listen = (part) => byEar([part], plan, language, STILL_MEANT);
    const partly = readAll(parts, plan, { days: null, listen });
    return hasOrders(partly) ? partly : found;
  }
  if ('ask' in found) return found;
  const { deed, likelihood } = deedOf(parts.flat(), language);
  // "The castle on Monday, the tower on Tuesday" is the same deed twice, and what stays as it is sounds like none.
  const changes = found.orders.filter((order) => order.do !== 'keep' || found.orders.length === 1);
  const isMeant = changes.every((order) => deed === deedTold(told({ ...found, orders: [order] })));
  // "Tuesday afternoon is free, add something" sounds like free time, and fills it.
  const isFilled = changes.some((order) => order.do === 'ease' && order.like === 'full');
  if (likelihood < CERTAIN || deed === 'several' || isMeant || isFilled) return found;
  if (deed === 'told')
    return parts.flat().length < fewest ? found : { said: found.said, orders: [] };
  const orders = byEar(parts, plan, language)?.map((one) => onOpenDay(one, plan));
  return orders?.length ? { said: parts, orders } : { said: parts, ask: { about: 'what' } };
}

/** "Put it back", behind what has left it out, takes that back. */
function withBack(found: Read, before: Read | undefined): Read {
  const [last, ...more] = before && 'orders' in before ? before.orders : [];
  if (!('orders' in found) || last?.do !== 'drop' || more.length) return found;
  const dropped = JSON.stringify(last.what);
  const isBack = (order: Order) =>
    order.do === 'put' &&
    JSON.stringify(order.what) === dropped &&
    !(order.when ?? order.instead ?? order.near);
  if (!found.orders.some(isBack)) return found;
  const orders = found.orders.map((order): Order =>
    isBack(order) ? { do: 'undo', days: null } : order,
  );
  return { said: found.said, orders };
}

/**
 * What a message asks for; all of it has its place in an order, or it is asked back. `before` is what the
 * last message came to, as long as nothing else has changed the plan.
 */
export function read(text: string, plan: SeenPlan, language: Language, before?: Read): Read {
  const tokens = withPastHours(heard(text, plan, language), before);
  if (isOnlyQuestion(text, tokens, language))
    return { said: partsOf(tokens, areVerbsLast(language)), orders: [] };
  const first = withBack(readAfter(tokens, plan, areVerbsLast(language), before), before);
  // What is noted for a day asks for something.
  const isNote = plan.openDay !== undefined;
  const isTold =
    !before && !isNote && isOnlyNamed(tokens, text) && deedOf(tokens, language).deed === 'told';
  if ('orders' in first && isTold) return { ...first, orders: [] };
  const found = first.isInstead || before ? first : asHeard(first, tokens, plan, language);
  // "Another one" goes on with what was said before.
  if (isVague(tokens) && !(before && (found.isInstead || hasOrders(found))))
    return { said: partsOf(tokens, areVerbsLast(language)), ask: { about: 'what' } };
  if (!('ask' in found)) {
    const on = dayNamed(plan, found.orders);
    return on ? { ...found, on } : found;
  }
  if (!before && isOnlyPraise(tokens)) return { said: found.said, orders: [] };
  if (found.ask.about !== 'word') return found;
  return { ...found, ask: { about: 'word', said: written(found.ask.said, text) } };
}
