import { anyOf, plainText } from '../../planner/words/plainText';
import { spellOut } from '../../planner/words/spellOut';
import { aimOf } from '../../../src/sentences/aims/aimOf';
import { ends, isSight, isWhat, says, type Token } from './token';
import topics from './questionTopics.json';
import type { Language } from './wordsOf';

export type Topic = keyof typeof topics;

const patterns = new Map<string, RegExp>();
function patternOf(topic: Topic, language: Language): RegExp {
  const key = `${topic} ${language}`;
  const any = () => anyOf((topics[topic][language] as string[]).flatMap(spellOut));
  // Koreans set spaces as they please.
  const source = () => (language === 'ko' ? any().replaceAll(' ', ' ?') : any());
  const pattern = patterns.get(key) ?? new RegExp(source(), 'u');
  patterns.set(key, pattern);
  return pattern;
}

/** Where a message speaks of it. */
const found = (text: string, topic: Topic, language: Language) =>
  patternOf(topic, language).exec(plainText(text));

/** "Why not have dinner at eight?" proposes something, and "¿por qué no hay cena?" doesn't. */
const isProposed = (text: string, language: Language) =>
  (found(text, 'proposal', language)?.[0].length ?? 0) >=
  (found(text, 'why', language)?.[0].length ?? 0);

export const isAbout = (text: string, topic: Topic, language: Language): boolean =>
  !!found(text, topic, language) && !(topic === 'why' && isProposed(text, language));

/** "Yes, and dinner at eight" */
export const beginsWith = (text: string, topic: Topic, language: Language): boolean =>
  found(text, topic, language)?.index === 0;

/** "Hi, do we need to book?", and many leave out the sign: "do the restaurants take cards" */
export function beginsAsking(text: string, language: Language): boolean {
  const greeting = patternOf('opening', language);
  let rest = plainText(text);
  for (let said = greeting.exec(rest); said?.index === 0; said = greeting.exec(rest))
    rest = rest.slice(said[0].length).replace(/^[^\p{L}\d]+/u, '');
  return beginsWith(rest, 'asking', language);
}

/** What is left of a message without what it says of these. */
export const without = (text: string, topics: readonly Topic[], language: Language): string =>
  topics.reduce((left, one) => left.split(patternOf(one, language)).join(' '), plainText(text));

/** "Yes please, thank you!" says that, and nothing else; "yes?" asks. */
export function isOnlyAbout(text: string, topic: Topic, language: Language): boolean {
  const rest = without(text, [topic, 'thanks'], language);
  return isAbout(text, topic, language) && !/[\p{L}\d?؟]/u.test(rest);
}

const asking = [
  'why',
  'better',
  'booking',
  'length',
  'doubt',
  'leaveOut',
  'missed',
  'bestTime',
  'undecided',
] as const satisfies Topic[];
/** What is the same whatever is planned. */
const practical = [
  'cards',
  'exchange',
  'tipping',
  'water',
  'sockets',
  'visa',
  'english',
  'danger',
  'railPass',
  'shoesOff',
] as const satisfies Topic[];
const doing = 'put move add see drop swap keep want'.split(' ');
/** "Why is there no lunch, add one": something else is said, too. */
const several = /[,;.!?،؛؟，。、！？…]\s*(?=[¿¡]?[\p{L}\d])/u;

/** So sure, it sounds like somebody who wants to know what the plan says. */
const SURE = 2;

function isOfPlan(text: string, tokens: Token[]): boolean {
  const { aim, certainty } = aimOf(text);
  // "Shall we start an hour later tomorrow?"
  const isProposal = says(tokens, 'can', 'later', 'earlier', 'other', 'move', 'drop', 'swap');
  return aim === 'day' && certainty > SURE && !isProposal;
}

/** "Can you recommend a bar near the steps?": an answer can propose one, and the plan stays until they want it. */
function isSeeking(text: string, tokens: Token[], language: Language): boolean {
  const is = (topic: Topic) => isAbout(text, topic, language);
  // "Is there anything we could do for free?" wants no free hours.
  if (is('gratis') && says(tokens, 'ask', 'askFirst')) return true;
  // Many leave out the sign: "is there a bakery near the hotel"
  if (!/[?？؟]/.test(text) && !/^ask/.test(tokens[0]?.is ?? '')) return false;
  // "Can you suggest another one instead?"
  const isForOther = says(tokens, 'instead', 'other', 'add', 'move', 'swap', 'turn');
  // "Is there a good falafel place?", and not "is there a cheaper one?" or "one that we could go to on Friday?"
  const wishing = 'can days part hour instead other cheap more less ease'.split(' ').concat(doing);
  const isOpen =
    beginsWith(text, 'exists', language) && !says(tokens, 'days', 'part', 'hour', 'meal', 'place');
  const isWished = tokens.some(
    // In Japanese, what there is also can be.
    (one) =>
      wishing.includes(one.is) &&
      /\p{L}/u.test(without(one.said, ['exists'], language)) &&
      // "Is there a show that we could see?" names no day.
      !(isOpen && /^(?:can|see)$/.test(one.is) && !isAbout(one.said, 'exists', language)),
  );
  return (is('advice') && !isForOther) || (is('exists') && !isWished);
}

/** "What could we leave out on Thursday, if we want more time in the park?" names nothing that shall go. */
export function asksWhatGoes(text: string, tokens: Token[]): boolean {
  const end = tokens.findIndex(({ is }) => ends.includes(is) || is === 'if');
  const own = tokens.slice(0, end < 0 ? undefined : end);
  const isAsked = /[?？؟]/.test(text) && /^ask/.test(own[0]?.is ?? '');
  return isAsked && says(own, 'can') && says(own, 'drop') && !own.some(isWhat);
}

/** "OK, leave it like that": as it is by now, and not as it was. */
const leaving = /^(?:keep|it|undo|put|praise|good|want|then|we|so|thanks|[,.])$/;
export const isAsNow = (text: string, tokens: Token[], language: Language): boolean =>
  isAbout(text, 'asNow', language) &&
  says(tokens, 'keep', 'undo', 'put') &&
  tokens.every(({ is }) => leaving.test(is));

/**
 * "Would my five-year-old like the zoo", "can vegetarians eat well there?", "can we go inside the palace?", "can we swim
 * near Athens?": what they'd like to do then, they say later.
 */
export function isToKnow(text: string, tokens: Token[], language: Language): boolean {
  const is = (topic: Topic) => isAbout(text, topic, language);
  const isMarked = /[?？؟]/.test(text);
  if (!isMarked && !beginsAsking(text, language)) return false;
  // "Can we get to Córdoba and back in a day?", "can vegetarians find anything to eat?"
  if (is('dayReturn') || beginsWith(text, 'fed', language)) return true;
  if (says(tokens, 'instead', 'move', 'drop', 'swap', 'add', 'put', 'want', 'later', 'earlier'))
    return false;
  if (is('fed')) return true;
  // "Can you get currywurst without meat?"
  // "Can we get tea at Kew Gardens?"
  const isServed = says(tokens, 'dish') || (says(tokens, 'kind') && says(tokens, 'place'));
  if (is('gettable') && isServed && !says(tokens, 'days', 'meal', 'part')) return true;
  // "They'll be bored there. Something fun for them?" is a wish.
  const isForThem = tokens.some(({ value }) => value === 'family');
  if (is('children') && is('bored') && !isForThem)
    return tokens.some(isSight) && !says(tokens, 'can');
  // "Can one get up there without many stairs?"
  if (isMarked && is('climb') && says(tokens, 'no') && tokens.some(isSight)) return true;
  // "Can we go up the tower on Friday evening?"
  const isThen = says(tokens, 'days', 'part', 'hour', 'after', 'before', 'and');
  return (
    isMarked &&
    !isThen &&
    (is('swim') || ((is('inside') || is('upstairs')) && tokens.some(isSight)))
  );
}

/** "Why is the tower so late?" only wants to know, whatever an hour or a place beside it could ask for. */
export function isOnlyQuestion(text: string, tokens: Token[], language: Language): boolean {
  if (asksWhatGoes(text, tokens)) return true;
  // "We can't decide between the gardens and the palace"
  if (isAbout(text, 'undecided', language) && !says(tokens, 'put', 'move', 'drop')) return true;
  if (isToKnow(text, tokens, language)) return true;
  if (says(tokens, 'and')) return false;
  // "Friday is too full, which one would you skip?"
  if (/[?？؟]/.test(text) && isAbout(text, 'leaveOut', language)) return true;
  // "What do we do with our suitcases on Sunday, the flight's at seven?" No plan knows.
  const isMarked = /[?？؟]/.test(text);
  if (isAbout(text, 'luggage', language) && (isMarked || beginsAsking(text, language))) return true;
  // "We only have hand luggage, can we take it into the Colosseum?"
  if (isMarked && isAbout(text, 'bags', language)) return true;
  const isChange = says(tokens, 'instead', 'move', 'drop', 'swap');
  // "Hm, the market was on Friday, where has that gone?"
  if (isMarked && isAbout(text, 'whereGone', language)) return !isChange;
  // "Is it a good plan?", and not "it's too much, can you make it calmer?"
  if (isMarked && isAbout(text, 'opinion', language) && !tokens.some(isWhat))
    return !isChange && !says(tokens, 'ease');
  // "Can we drink from the fountains"
  const isPractical = practical.some((one) => isAbout(text, one, language));
  if (isPractical && (isMarked || beginsAsking(text, language)) && !says(tokens, 'place'))
    return !isChange;
  // "Any tips for the first evening, we'll be tired"
  if (beginsWith(text, 'advice', language) && !isChange && !says(tokens, 'add')) return true;
  // "Our flight's at nine, anything good for the afternoon?"
  const isOpen = !tokens.some(isWhat) && !says(tokens, 'other', 'want', 'less', 'ease', 'busy');
  const isTip = (part: string) => beginsWith(part, 'advice', language);
  if (isMarked && isOpen && !isChange && text.split(several).some(isTip)) return true;
  // "On which evening could we go for a walk?"
  const isWhichDay =
    isAbout(text, 'whichDay', language) && (says(tokens, 'ask') || beginsAsking(text, language));
  const isNew = says(tokens, 'put') || (says(tokens, 'add') && says(tokens, 'place'));
  if (isMarked && isWhichDay && !isChange && !isNew) return true;
  // "What time does it get dark, we'd like to see the lights"
  const isOfSun = isAbout(text, 'sunset', language) && found(text, 'when', language)?.index === 0;
  if (isOfSun && !says(tokens, 'can', 'put', 'move')) return true;
  // "Is Tuesday too much for my parents?", "isn't it a bit full?"
  const isTooMuch = says(tokens, 'busy') || isAbout(text, 'tiring', language);
  const isAsked = /^(?:is|ask|askFirst)$/.test(tokens[0]?.is ?? '');
  if (isMarked && isTooMuch && (isAsked || isAbout(text, 'isntIt', language)))
    return !says(tokens, 'can', 'move', 'add', 'drop', 'swap', 'ease');
  if (several.test(text)) return false;
  if (isMarked && (isAbout(text, 'onFoot', language) || isOfPlan(text, tokens))) return true;
  const isStated = says(tokens, 'can', ...doing);
  // "Is it open on Monday?", and not "the castle as soon as it opens?"
  if (isMarked && isAbout(text, 'open', language) && !isStated) return true;
  // "Le MoMA est gratuit le vendredi soir ?"
  const isOfPlace = says(tokens, 'place') && isAbout(text, 'gratis', language);
  if (isMarked && isOfPlace && !isStated) return true;
  if (isSeeking(text, tokens, language)) return true;
  // "Would Thursday be better for the Pantheon?"
  if (isMarked && isAbout(text, 'betterThen', language) && says(tokens, 'days'))
    return tokens.some(isSight) && !says(tokens, 'can', 'earlier', 'later');
  // "Do we have free time on Sunday?", and not "time for a café?", or "can we have some?"
  if (isMarked && isAbout(text, 'spare', language) && !tokens.some(isWhat))
    return !says(tokens, 'can');
  return asking.some(
    (topic) =>
      isAbout(text, topic, language) &&
      // "Need an hour at the hotel" is a wish.
      (isMarked ||
        (topic !== 'length' && found(text, topic, language)!.index === 0) ||
        beginsAsking(text, language)) &&
      // "Can you book a table?"; in Spanish, "why no" is one of these words, too.
      (/^(?:why|leaveOut|missed|bestTime)$/.test(topic) || !says(tokens, 'can')),
  );
}
