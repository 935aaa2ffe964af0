import { aimOf } from '../../../../src/sentences/aims/aimOf';
import type { Place, Read } from '../../orders/order';
import { isAbout, without } from '../../orders/questionTopics';
import { isStrange, says } from '../../orders/token';
import type { Language } from '../../orders/wordsOf';
import { answerTo } from './answerTo';
import { joined } from './askedBeside';
import { askedApart, heard, questionIn, type Remark } from './questionIn';
import { hasOtherName, placesAsked, valueOf, type Question } from './asked';
import { tableElse, tablesElse } from './eatingAsked';
import { askedOfOther, isOfItsOwn, isSameOfOther } from './askedOfLast';
import type { Reply } from './offer';
import { placeElsewhere } from './guideAsked';
import { aboutDay, aboutName, nameIn } from '../replies/questions';
import { isAsked, sentenceEnd } from '../wishes/besideQuestions';
import { giveUpAsked } from './skipAsked';
import { townAdvice } from './townAdvice';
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

const ofPlaces = [
  'booking',
  'tickets',
  'price',
  'open',
  'way',
  'crowds',
  'worth',
  'climb',
] as const;

const isOfName = (question: Question): boolean =>
  ofPlaces.some(question.is) && !placesAsked(question).length && hasOtherName(question);

/** "The Baths of Caracalla are wonderful. Is there room for them?" That place is what nobody knows. */
function aboutWished(question: Question): string | null {
  const { tokens, text: message, words } = question;
  const strange = tokens.find(isStrange);
  // "My wife is Colm's aunt. Can she walk it?" wishes for nothing of that name.
  const asking = tokens.slice(
    tokens.findLastIndex(({ is }, at) => is === '.' && at < tokens.length - 1) + 1,
  );
  const isNew = says(asking, 'can') && says(asking, 'it');
  const isWished = isNew || isOfName(question);
  const isNamed = asking.length === tokens.length || !asking.some(isStrange);
  const name = isWished && isNamed && strange && nameIn(message, strange.said, tokens);
  return name && /^\p{Lu}/u.test(name) ? aboutName(name, isNew, words) : null;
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
  // "Are there any vegetarian places near Taksim?" isn't about the square.
  if (question.tokens.some(({ is, case: role }) => is === 'place' && role === 'near')) return null;
  return place ? (place.at === undefined ? newAsked(question) : null) : wordAsked(question);
}

/** "What do we do with our suitcases on Sunday, the flight's at seven?" The plan may be so already. */
export const adviceIn = (remark: Remark): string | null => townAdvice(questionIn(remark));

/** What is known of a question; null where that is nothing. */
export const knownOf = (remark: Remark): Reply | null => answerTo(questionIn(remark));

/** The one place that a question is about: "is it any good?" may come next. */
export function placeAsked(remark: Remark, last?: Read): Place | null {
  const [one, ...more] = placesAsked(questionIn(remark, last));
  return one?.known && !more.length ? { key: `d:${one.known.place.id}`, name: one.name } : null;
}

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

/** "My wife loves Klimt" */
export function isStory(text: string): boolean {
  const { aim, certainty } = aimOf(text);
  return aim === 'told' && certainty > SURE;
}

function isAsking({ text, tokens, is }: Question, language: Language): boolean {
  return (
    text.split(sentenceEnd).some((one) => isAsked(one, language)) ||
    // "Leave it as it is, then"
    (aimOf(text).aim === 'day' && !says(tokens, 'keep')) ||
    is('asked') ||
    is('undecided') ||
    ((says(tokens, 'ask') || tokens[0]?.is === 'askFirst') && !isStory(text))
  );
}

/** Is glad with them, or offers help. */
function replyToStory(question: Question): Reply {
  const { text, tokens, words, is } = question;
  // "We have to check out by eleven"
  const advised = (is('luggage') || is('checkOut')) && townAdvice(question);
  if (advised) return advised;
  if (is('thanks')) return words.say('thanked', {});
  if (is('staying')) return words.say('staying_told', {});
  if (is('worry')) return words.say('worried', {});
  // "Only the last day seems a bit long."
  const [day] = valueOf<number[]>(tokens, 'days') ?? [];
  if (day !== undefined && (says(tokens, 'busy', 'longer') || is('tiring')))
    return {
      reply: words.say('calmer_offer', { day: day + 1 }),
      order: { do: 'ease', like: 'calm', days: [day] },
    };
  // "We've already seen the Belvedere."
  const seen = is('seenBefore') ? giveUpAsked(question) : null;
  if (seen) return seen;
  // "It's our anniversary on Tuesday!"
  if (is('occasion')) return words.say('joins_joy', {});
  if (is('joy') || is('likes')) return words.say('praised', {});
  if (is('laugh')) return words.say('laughed', {});
  if (says(tokens, 'praise')) return words.say('praised', {});
  const { aim, certainty } = aimOf(text);
  const isWish = aim === 'change' && certainty > SURE;
  return (isWish && placeElsewhere(text, tokens, question)) || words.say('nothing_asked', {});
}

/** "What would you do?" is about what was said before it. */
export const isForOpinion = (text: string, language: Language): boolean =>
  isAbout(text, 'opinion', language) &&
  !/\p{L}{3}/u.test(without(text, ['opinion', 'opening'], language));

/** The answer to each question of a message, or to all of them as one. */
function answerAll(remark: Remark, last?: Read): Reply | null {
  const same = sameAsked(remark);
  if (same) return answerTo(same);
  const all = askedApart(remark);
  // "The Vatican on Tuesday, is that too much? What would you do?" asks that only once.
  const others = all.filter((part) => !isForOpinion(part, remark.language));
  const parts = others.length ? others : all;
  const known =
    parts.length > 1 ? parts.map((one) => answerTo(questionIn(remark, last, [one]))) : [];
  const told = known.filter((one) => one !== null);
  return told.length ? joined(told) : answerTo(questionIn(remark, last, parts));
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
    aboutWished(question) ??
    // "That's where one throws coins, right? Looking forward to it!"
    // "Thanks, this is just what we wanted."
    words.say(
      is('thanks') && !/[?？؟]/.test(text) ? 'thanked' : is('joy') ? 'praised' : 'question_open',
      {},
    )
  );
}
