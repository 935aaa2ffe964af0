import { plainText } from '../../planner/words/plainText';
import { isOnlyNamed, isOnlyPraise, says } from './asides';
import { areReasons } from './complaints';
import { byEar } from './ear/byEar';
import { deedOf } from './ear/deedOf';
import { deedTold } from './ear/deedTold';
import { partsOf } from './partsOf';
import { follow } from './follow';
import { heard } from './heard';
import type { Days, Order, Read } from './order';
import { withPastHours } from './pastHour';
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
  return before.orders.at(-1)?.days ?? dayNamed(plan, before.orders);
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
  const asked = withDays(found.made, plan, found.told, days);
  const orders = once(asked.filter((_, at) => !areOnlyReasons[at])).map((order) =>
    onOpenDay(order, plan),
  );
  const isVague = orders.some(
    (order) => !order.days && (found.told.praised.length > 0 || isEmpty(order)),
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

/** A strange word as the traveller has written it. */
function written(said: string, text: string): string {
  // Chinese has no blanks around "COEX".
  const words = text.match(/[\p{Script=Latin}\p{M}\d'’-]+|[\p{L}\p{M}\d'’-]+/gu) ?? [];
  const isJoined = /^[\p{Script=Han}\p{Script=Katakana}]/u.test(said);
  const isSaid = (word: string) => plainText(word) === said;
  const holds = (word: string) => plainText(word).includes(said);
  return (!isJoined && (words.find(isSaid) ?? words.find(holds))) || said;
}

/**
 * So likely, a message asks for one thing, or for nothing, though its words make something else, and asks for
 * something, though they make nothing.
 */
const [CERTAIN, STILL_MEANT] = [0.965, 0.93];

/** What was read, where it doesn't sound like something else; and what nobody could read, as it sounds. */
function asHeard(found: Read, tokens: Token[], plan: SeenPlan, language: Language): Read {
  const isOpen = 'ask' in found && (found.ask.about === 'word' || found.ask.about === 'what');
  const parts = partsOf(tokens, areVerbsLast(language));
  if (isOpen || !('ask' in found || hasOrders(found))) {
    const orders = byEar(parts, plan, language, isOpen ? undefined : STILL_MEANT);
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
  if (likelihood < CERTAIN || deed === 'several' || isMeant) return found;
  if (deed === 'told') return { said: found.said, orders: [] };
  const orders = byEar(parts, plan, language);
  return orders?.length ? { said: parts, orders } : { said: parts, ask: { about: 'what' } };
}

/**
 * What a message asks for; all of it has its place in an order, or it is asked back. `before` is what the
 * last message came to, as long as nothing else has changed the plan.
 */
export function read(text: string, plan: SeenPlan, language: Language, before?: Read): Read {
  const tokens = withPastHours(heard(text, plan, language), before);
  const first = readAfter(tokens, plan, areVerbsLast(language), before);
  const isTold = !before && isOnlyNamed(tokens, text) && deedOf(tokens, language).deed === 'told';
  if ('orders' in first && isTold) return { ...first, orders: [] };
  const found = first.isInstead || before ? first : asHeard(first, tokens, plan, language);
  if (!('ask' in found)) return found;
  if (!before && isOnlyPraise(tokens)) return { said: found.said, orders: [] };
  if (found.ask.about !== 'word') return found;
  return { ...found, ask: { about: 'word', said: written(found.ask.said, text) } };
}
