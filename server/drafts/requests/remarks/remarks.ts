import { aimOf } from '../../../../src/sentences/aims/aimOf';
import { plainText } from '../../../planner/words/plainText';
import type { TripWords } from '../../../planner/words/tripWords';
import type { Read } from '../../orders/order';
import { planSeen } from '../../orders/planSeen';
import { beginsAsking, isAbout, type Topic } from '../../orders/questionTopics';
import { isStrange, says, type Token } from '../../orders/token';
import type { Language } from '../../orders/wordsOf';
import { answerTo } from './answerTo';
import { placesAsked, valueOf, whatsOf, type Asked, type Question } from './asked';
import { tableElse, tablesElse } from './eatingAsked';
import { askedOfOther, isOfItsOwn, isSameOfOther, withLast } from './askedOfLast';
import type { Said } from '../message';
import type { Reply } from './offer';
import { placeElsewhere } from './guideAsked';
import { aboutDay, aboutName, nameIn } from '../replies/questions';
import { dietsIn } from '../wishes/eatingSaid';
import { townAdvice } from './townAdvice';
import { wordsAsked } from './wordsAsked';
import { newAsked } from './tips/tipsAsked';
import { wordAsked } from './tips/wordAsked';

/** So sure, a question is about something else than the traveller's own plan. */
const SURE = 0.5;

/** "Can I pay by card there?" may hold any word, and "can we see the Zorblat?" asks for a change. */
export function isOnlyAsked(message: string, language: Language): boolean {
  const { aim, certainty } = aimOf(message);
  const isOther = /^(?:other|day)$/.test(aim) && certainty > SURE;
  // "What if it pours on Monday, we're outside all day"
  return (
    isAsked(message, language) &&
    (isOther || (['weather', 'tiring'] as const).some((one) => isAbout(message, one, language)))
  );
}

/** "The Baths of Caracalla are wonderful. Is there room for them?" That place is what nobody knows. */
function aboutWished(tokens: Token[], message: string, words: TripWords): string | null {
  const strange = tokens.find(isStrange);
  // "My wife is Colm's aunt. Can she walk it?" wishes for nothing of that name.
  const asking = tokens.slice(
    tokens.findLastIndex(({ is }, at) => is === '.' && at < tokens.length - 1) + 1,
  );
  const isWished = says(asking, 'can') && says(asking, 'it');
  const isNamed = asking.length === tokens.length || !asking.some(isStrange);
  const name = isWished && isNamed && strange && nameIn(message, strange.said, tokens);
  return name && /^\p{Lu}/u.test(name) ? aboutName(name, true, words) : null;
}

/** What a traveller has written, and what can be known about it. */
interface Remark extends Asked {
  text: string;
  language: Language;
  last?: Said;
}

/** A message as a question, whatever else it may be. */
function heard({ text, language, ...asked }: Remark): Question {
  const { plan, today } = asked;
  const tokens = wordsAsked(text, planSeen(plan.days, today), language);
  // Nobody asks for stairs who names the Spanish Steps.
  const rest = tokens
    .flatMap((token) => (token.is === 'place' ? token.said : []))
    .reduce((left, name) => left.replace(name, ' '), plainText(text));
  const is = (topic: Topic) => isAbout(rest, topic, language);
  return { ...asked, text, tokens, is };
}

/** A full stop behind a short word may belong to it: "St. Peter's". */
const sentenceEnd = /(?<=[?？؟\n]|[^\s.]{3}[.!…])\s+|(?<=[。！？])/u;

const isNaming = (token: Token) =>
  whatsOf(token).length > 0 || /^(?:days|town|hotel|dish)$/.test(token.is);

const isAsked = (text: string, language: Language) =>
  /[?？؟]/.test(text) ||
  // "I can't eat pork, is Felice ok"
  text.split(/[,،、，]\s*/).some((part) => beginsAsking(part, language));

/** The sentences that ask something. */
const askedIn = ({ text, language }: Remark): string[] =>
  text.split(sentenceEnd).filter((one) => isAsked(one, language));

/** "How do we get there, and do we need tickets?" asks two things. */
function askedApart(remark: Remark): string[] {
  return askedIn(remark).flatMap((text) => {
    const { tokens } = heard({ ...remark, text });
    const at = tokens.findIndex(
      ({ is }, index) => is === 'and' && /^ask/.test(tokens[index + 1]?.is ?? ''),
    );
    const joint = at > 0 ? `${tokens[at]!.said} ${tokens[at + 1]!.said}` : '';
    const end = joint ? plainText(text).indexOf(joint) : -1;
    return end > 0 ? [text.slice(0, end), text.slice(end + tokens[at]!.said.length)] : [text];
  });
}

/**
 * "She's had a new hip since Monday. Is the dome far?" is about the dome alone. Only a question that names nothing, and
 * goes on from no other, is about the story around it.
 */
function questionIn(remark: Remark, last?: Read, asked = askedIn(remark)): Question {
  const whole = heard(remark);
  const text = asked.join(' ') || remark.text;
  const own = text === remark.text ? whole : heard({ ...remark, text });
  const tokens = withTold(withLast(own, last), own, remark.last);
  const diets = [...(own.telling.diets ?? []), ...dietsIn(remark.text)];
  return {
    ...own,
    // What is proposed is for people who eat like that.
    telling: { ...own.telling, diets },
    whole: remark.text,
    tokens: tokens.some(isNaming) ? tokens : withLast(whole, last),
  };
}

/** "Where do we eat on Friday?", and then "is it any good?": what the answer to that has named. */
function withTold(tokens: Token[], { is }: Question, last?: Said): Token[] {
  const isOpen = is('pointing') && !tokens.some((token) => whatsOf(token).length > 0);
  return isOpen && last?.told ? [...tokens, { is: 'place', value: last.told, said: '' }] : tokens;
}

/** A table that comes near to one that isn't there; null where none does. */
export const tablesNear = (remark: Remark): Reply | null =>
  tablesElse({ ...questionIn(remark), tokens: heard(remark).tokens });

/** Another table in place of the one that a message is about. */
export const tableOffered = (remark: Remark): Reply | null => tableElse(questionIn(remark));

/** "That old iron lift", "Windsor on Thursday, is that doable?": what isn't planned is proposed; else null. */
export function placeTold(remark: Remark): Reply | null {
  const question = questionIn(remark);
  const [place] = placesAsked(question);
  return place ? (place.at === undefined ? newAsked(question) : null) : wordAsked(question);
}

/** "What do we do with our suitcases on Sunday, the flight's at seven?" The plan may be so already. */
export const adviceIn = (remark: Remark): string | null => townAdvice(questionIn(remark));

/** What is known of a question; null where that is nothing. */
export const knownOf = (remark: Remark): Reply | null => answerTo(questionIn(remark));

/** Whether the next message goes on from this question or remark, and not from what was said before. */
export const isGoneOnFrom = (remark: Remark): boolean => isOfItsOwn(heard(remark));

/** "Are there many stairs at the tower?", and then "and the castle?" */
function sameAsked(remark: Remark): Question | null {
  const { last, text } = remark;
  const own = heard(remark);
  if (!last?.question || !isSameOfOther(own)) return null;
  return askedOfOther({ ...own, text }, heard({ ...remark, text: last.question }));
}

export const isSameAsked = (remark: Remark): boolean => !!sameAsked(remark);

/** What the next message can ask of something else; undefined where this one asks nothing. */
export function questionOf(remark: Remark): string | undefined {
  if (sameAsked(remark)) return remark.last?.question;
  return isAsking(heard(remark), remark.language) ? questionIn(remark).text : undefined;
}

function isAsking({ text, tokens, is }: Question, language: Language): boolean {
  const { aim, certainty } = aimOf(text);
  const isStory = aim === 'told' && certainty > SURE;
  return (
    text.split(sentenceEnd).some((one) => isAsked(one, language)) ||
    // "Leave it as it is, then"
    (aim === 'day' && !says(tokens, 'keep')) ||
    is('asked') ||
    ((says(tokens, 'ask') || tokens[0]?.is === 'askFirst') && !isStory)
  );
}

/** Is glad with them, or offers help. */
function replyToStory(question: Question): Reply {
  const { text, tokens, words, is } = question;
  // "We have to check out by eleven"
  const advised = (is('luggage') || is('checkOut')) && townAdvice(question);
  if (advised) return advised;
  if (is('thanks')) return words.say('thanked', {});
  if (is('worry')) return words.say('worried', {});
  // "Only the last day seems a bit long."
  const [day] = valueOf<number[]>(tokens, 'days') ?? [];
  if (day !== undefined && (says(tokens, 'busy', 'longer') || is('tiring')))
    return {
      reply: words.say('calmer_offer', { day: day + 1 }),
      order: { do: 'ease', like: 'calm', days: [day] },
    };
  if (is('joy')) return words.say('praised', {});
  if (is('laugh')) return words.say('laughed', {});
  if (says(tokens, 'praise')) return words.say('praised', {});
  const { aim, certainty } = aimOf(text);
  const isWish = aim === 'change' && certainty > SURE;
  return (isWish && placeElsewhere(text, tokens, question)) || words.say('nothing_asked', {});
}

/** What several answers say, and what the last one proposes. */
function joined(replies: Reply[]): Reply {
  const textOf = (reply: Reply) => (typeof reply === 'string' ? reply : reply.reply);
  const reply = [...new Set(replies.flatMap((one) => textOf(one).split('\n')))].join('\n');
  const last = replies.at(-1)!;
  return typeof last === 'string' ? reply : { ...last, reply };
}

/** The answer to each question of a message, or to all of them as one. */
function answerAll(remark: Remark, last?: Read): Reply | null {
  const same = sameAsked(remark);
  if (same) return answerTo(same);
  const parts = askedApart(remark);
  const known =
    parts.length > 1 ? parts.map((one) => answerTo(questionIn(remark, last, [one]))) : [];
  const told = known.filter((one) => one !== null);
  if (told.length && told.length === parts.length) return joined(told);
  return answerTo(questionIn(remark, last)) ?? (told.length ? joined(told) : null);
}

const dating = /^(?:date|hour|and|or|from|to|until)$/;

/** Answers a question, or is glad about a remark: neither changes the plan. */
export function answerRemark(remark: Remark, last?: Read): Reply {
  const question = heard(remark);
  const { text, tokens, words, is } = question;
  // "Swap days 2 and 9"
  const isOnlyDate = says(tokens, 'date') && tokens.every(({ is }) => dating.test(is));
  const isDated = isOnlyDate || says(tokens, 'swap', 'move', 'add');
  const elsewhen = isDated && aboutDay([tokens], question);
  if (elsewhen) return elsewhen;
  if (!isAsking(question, remark.language) && !sameAsked(remark)) return replyToStory(question);
  return (
    answerAll(remark, last) ??
    aboutWished(tokens, text, words) ??
    // "That's where one throws coins, right? Looking forward to it!"
    words.say(is('joy') ? 'praised' : 'question_open', {})
  );
}
