import { likeFor } from '../../orders/apply/eating/tablesLike';
import { foundOn } from '../../orders/apply/found';
import { hourAt, type Hour } from '../../orders/making/when';
import { dayOf } from '../../orders/daySpoken';
import type { Days, Meal, Order, Place, Read } from '../../orders/order';
import { beginsWith, isAbout, isToKnow } from '../../orders/questionTopics';
import { says, type Token } from '../../orders/token';
import type { Language } from '../../orders/wordsOf';
import type { Plan } from '../../plan';
import type { Heard } from '../message';
import { valueOf } from '../remarks/asked';
import { dishIn } from './dishIn';
import { dietsIn } from './eatingSaid';
import { forTurnedDown, treatThere } from './inQuarter';
import { isBetter, moodIn } from './tableMoods';
import { mealOf, tableLast } from './sameTable';
import { isUnwanted, mealSaid, tablesUnliked } from './tableSaid';

/** "I can't eat pork, is Figlmüller ok" */
const asks = (text: string, language: Language) =>
  /[?？؟]/.test(text) ||
  text.split(/[,.!;\n] */).some((one) => beginsWith(one, 'asking', language));

/** "Friday's dinner isn't planned, can you pick something?" */
const isUnplanned = (plan: Plan, days: Days, meal?: Meal) =>
  !!meal && !!days && foundOn(plan, { meal }, days).some(({ entry }) => !entry.stop);

/** "Seafood for lunch on Saturday?" has nothing of a question but its sign. */
const isOnlyMarked = (text: string, tokens: Token[], language: Language) =>
  says(tokens, 'meal', 'part') &&
  !/[?？؟]./.test(text.trim()) &&
  !text.split(/[,.!;\n] */).some((one) => beginsWith(one, 'asking', language));

/** "Lunch on Saturday at the Time Out Market?" */
function thereIn(tokens: Token[]): Order | null {
  // "We want to eat in Chinatown on Tuesday": in the evening, unless they say so.
  const isOpen = tokens.some(({ is, case: role }) => is === 'tables' && !role);
  const meal = mealSaid(tokens) ?? (isOpen ? 'dinner' : undefined);
  const spot = valueOf<Place>(tokens, 'place');
  const market = tokens.some(({ is, value }) => is === 'kind' && value === 'market');
  const near = spot ? { place: { key: spot.key, name: spot.name } } : market && { kind: 'market' };
  const days = valueOf<number[]>(tokens, 'days');
  const hour = says(tokens, 'meal') ? valueOf<Hour>(tokens, 'hour') : undefined;
  const when = hour && meal && { when: { at: hourAt(hour, meal) } };
  return near && meal && days ? { do: 'put', what: [{ meal }], days, near, ...when } : null;
}

/** "Dinner and a musical on Monday" */
function showIn(tokens: Token[]): Order | null {
  const isShow = tokens.some((one) => one.is === 'kind' && one.value === 'theatre' && !one.case);
  const days = valueOf<number[]>(tokens, 'days') ?? null;
  const isMeant = isShow && says(tokens, 'meal') && !says(tokens, 'before', 'after');
  return isMeant
    ? { do: 'put', what: [{ kind: 'theatre' }], days, when: { part: 'evening' } }
    : null;
}

/**
 * "A friend joins us on Wednesday night, she's vegan", "that one is too touristy, find us another deli", "can we get a
 * roast anyway?": what is wanted of a table is clear, however it is put.
 */
export function withTableMeant(found: Read, heard: Heard): Read {
  const { text, plan, language, isSecond } = heard;
  // "The fountain in the evening", as planned: that has no second meaning, and none of dinner.
  if (isSecond) return found;
  const isLost = 'ask' in found && /^(?:what|when)$/.test(found.ask.about);
  const tokens = found.said.flat();
  const there = forTurnedDown(found, tokens, plan) ?? treatThere(found, tokens);
  if (there) return { said: found.said, orders: [there] };
  const [diet] = dietsIn(text).flatMap((one) => likeFor(one) ?? []);
  const dish = dishIn(tokens);
  const isNone = 'orders' in found && !found.orders.length;
  const isWish = isNone && (!!dish || !!thereIn(tokens)) && isOnlyMarked(text, tokens, language);
  const isFussy =
    isNone && isAbout(text, 'fussy', language) && says(tokens, 'days', 'meal', 'tables');
  // "A place the kids will like for dinner"
  const isForKids = isLost && isAbout(text, 'children', language) && says(tokens, 'meal');
  // "No more fish, please"
  const isEnough = isNone && !!dish && isUnwanted(dish, tokens);
  const isTold = isNone && (!!diet || isEnough);
  if ((!isLost && !isTold && !isWish && !isFussy) || says(tokens, 'undo', 'drop')) return found;
  // "Can you get currywurst without meat?"
  if (isNone && isToKnow(text, tokens, language)) return found;
  const { said, goesOn } = found;
  const read = (orders: Order[]): Read => ({ said, ...(goesOn && { goesOn }), orders });
  const plain = dish || diet ? null : (isLost && showIn(tokens)) || thereIn(tokens);
  if (plain) return read([plain]);
  // "I fancy artichokes. Where?", "can they do a gluten-free pizza at Ai Marmi?"
  const isOfTable = !!diet && tablesUnliked(tokens, plan).length > 0;
  if (!isWish && !isFussy && asks(text, language) && (isOfTable || !says(tokens, 'can')))
    return dish || diet ? read([]) : found;
  const isNot = !!dish && !diet && says(tokens, 'no', 'not');
  const instead = tablesUnliked(tokens, plan, isNot ? dish : undefined);
  if (isNot && !instead.length) return read([]);
  // "Actually make it a pizzeria, we've had a big lunch": the dinner of the last message.
  const old = says(tokens, 'it', 'correct') && !says(tokens, 'days') ? tableLast(heard) : undefined;
  const meal = old ? mealOf(old) : mealSaid(tokens);
  // "The sardine place instead, for lunch"
  const isThen = says(tokens, 'there') || (!!meal && says(tokens, 'rather'));
  const days =
    valueOf<number[]>(tokens, 'days') ?? (old ? old.days : isThen ? dayOf(heard.last?.read) : null);
  const isOther = instead.length > 0 && (isNot || says(tokens, 'other', 'instead', 'swap'));
  // "Can you get us into Figlmüller on Saturday? For the big schnitzel"
  const [named] = instead;
  const isNamed = !isOther && !diet && !says(tokens, 'busy', 'dear', 'is') && instead.length === 1;
  if (dish && named && isNamed && tokens.some(({ is }) => is === 'place'))
    return read([{ do: 'put', what: [named, { meal: meal ?? 'dinner' }], days }]);
  // "An hour for shopping before dinner" is about no table, and neither is a trip on Friday night.
  const isEaten = tokens.some(
    ({ is }, at) =>
      /^(?:meal|tables)$/.test(is) && !/^(?:before|after|until)$/.test(tokens[at - 1]?.is ?? ''),
  );
  const any = isOther || (isEaten && isUnplanned(plan, days, meal)) ? 'other' : undefined;
  const like =
    diet ??
    (isNot ? undefined : (dish ?? moodIn(tokens, text, language))) ??
    any ??
    (isFussy || isForKids ? 'children' : isBetter(tokens) ? 'good' : undefined);
  const isAtSea = tokens.some(({ is, value }) => is === 'kind' && value === 'beach');
  const near = isAtSea && { near: { kind: 'beach' } };
  const hour = like === 'good' ? valueOf<Hour>(tokens, 'hour') : undefined;
  const at = hour && meal && { at: hourAt(hour, meal) };
  const order = { days, ...(meal && { meal }), ...at, ...(instead.length && { instead }), ...near };
  return like ? read([{ do: 'eat', like, ...order }]) : found;
}
