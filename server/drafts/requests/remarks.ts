import { aimOf } from '../../../src/sentences/aims/aimOf';
import { plainText } from '../../planner/words/plainText';
import type { TripWords } from '../../planner/words/tripWords';
import type { Read } from '../orders/order';
import { planSeen } from '../orders/planSeen';
import { isAbout } from '../orders/questionTopics';
import { isStrange, says, type Token } from '../orders/token';
import type { Language } from '../orders/wordsOf';
import { answerTo } from './answerTo';
import { valueOf, whatsOf, type Asked, type Question } from './asked';
import { isOfItsOwn, withLast } from './askedOfLast';
import { placeElsewhere } from './guideAsked';
import { aboutDay, aboutName, nameIn } from './questions';
import { wordsAsked } from './wordsAsked';

/** So sure, a question is about something else than the traveller's own plan. */
const SURE = 0.5;

/** "Can I pay by card there?" may hold any word, and "can we see the Zorblat?" asks for a change. */
export function isOnlyAsked(message: string): boolean {
  const { aim, certainty } = aimOf(message);
  return /[?？؟]|吗$/.test(message) && /^(?:other|day)$/.test(aim) && certainty > SURE;
}

/** "The Baths of Caracalla are wonderful. Is there room for them?" That place is what nobody knows. */
function aboutWished(tokens: Token[], message: string, words: TripWords): string | null {
  const strange = tokens.find(isStrange);
  const isWished = says(tokens, 'can') && says(tokens, 'it');
  const name = isWished && strange && nameIn(message, strange.said, tokens);
  return name && /^\p{Lu}/u.test(name) ? aboutName(name, true, words) : null;
}

/** A message as a question, whatever else it may be. */
function heard(text: string, language: Language, asked: Asked): Question {
  const tokens = wordsAsked(text, planSeen(asked.plan.days, asked.today), language);
  // Nobody asks for stairs who names the Spanish Steps.
  const rest = tokens
    .flatMap((token) => (token.is === 'place' ? token.said : []))
    .reduce((left, name) => left.replace(name, ' '), plainText(text));
  return { ...asked, text, tokens, is: (topic) => isAbout(rest, topic, language) };
}

/** What is known of a question; null where that is nothing. */
export const knownOf = (text: string, language: Language, asked: Asked): string | null =>
  answerTo(heard(text, language, asked));

/** Whether the next message goes on from this question or remark, and not from what was said before. */
export const isGoneOnFrom = (text: string, language: Language, asked: Asked): boolean =>
  isOfItsOwn(heard(text, language, asked));

/** Answers a question, or is glad about a remark: neither changes the plan. */
export function answerRemark(text: string, language: Language, asked: Asked, last?: Read): string {
  const { words } = asked;
  const question = heard(text, language, asked);
  const { tokens, is } = question;
  const { aim, certainty } = aimOf(text);
  // "Swap days 2 and 9"
  const isOnlyDate =
    tokens.length < 4 && says(tokens, 'date') && !tokens.some((one) => whatsOf(one).length);
  const isDated = isOnlyDate || says(tokens, 'swap', 'move', 'add');
  const elsewhen = isDated && aboutDay([tokens], asked);
  if (elsewhen) return elsewhen;
  const isStory = aim === 'told' && certainty > SURE;
  const isQuestion =
    /[?？؟]/.test(text) ||
    aim === 'day' ||
    is('asked') ||
    ((says(tokens, 'ask') || tokens[0]?.is === 'askFirst') && !isStory);
  if (isQuestion)
    return (
      answerTo({ ...question, tokens: withLast(question, last) }) ??
      aboutWished(tokens, text, words) ??
      // "That's where one throws coins, right? Looking forward to it!"
      words.say(is('joy') ? 'praised' : 'question_open', {})
    );
  if (is('thanks')) return words.say('thanked', {});
  if (is('worry')) return words.say('worried', {});
  // "Only the last day seems a bit long."
  const [day] = valueOf<number[]>(tokens, 'days') ?? [];
  if (day !== undefined && (says(tokens, 'busy', 'longer') || is('tiring')))
    return words.say('calmer_offer', { day: day + 1 });
  if (is('joy')) return words.say('praised', {});
  if (is('laugh')) return words.say('laughed', {});
  if (says(tokens, 'praise')) return words.say('praised', {});
  const isWish = aim === 'change' && certainty > SURE;
  return (isWish && placeElsewhere(text, tokens, asked)) || words.say('nothing_asked', {});
}
