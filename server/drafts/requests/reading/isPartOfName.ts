import { isKnownWord, withoutKnownWords } from '../../../planner/words/lexicon';
import { anyOf } from '../../../planner/words/plainText';
import { isChangeWord, patternsOf } from '../words/changeWords';
import { callWords, kindWords } from '../words/sightsMeant';
import { knownIn, type Code } from './orderWords';
import small from './smallWords.json';

const kind = patternsOf(...kindWords);
const before = new RegExp(`([^\\s,.;!?،、。，・]+ ?)${kind}`, 'gu');
/** "متحف الدومو", and not "المتاحف يوم الثلاثاء" */
const behind = new RegExp(`(?<!\\p{L})${kind} (\\p{L}+)`, 'gu');
const particles = new RegExp(anyOf(Object.values(small).flat()), 'gu');
const anyKind = new RegExp(`${kind}|${patternsOf('excursion', 'food', 'lunch', 'dinner')}`, 'gu');

/** The languages that don't write a blank between all of their words, and Arabic, which joins the small ones. */
export const isEastern = (code: string): code is Code => ['ja', 'ko', 'zh', 'ar'].includes(code);

/** "للعائلة", "والمتاحف" */
const joined = /^(?:و|ف)?(?:لل|[بلك]?ال|[بلك])?/u;
const isKnown = (word: string) =>
  [word, word.replace(joined, ''), `ال${word.replace(joined, '')}`].some(
    (each) => isKnownWord(each) || isChangeWord(each),
  );

/** What of a text has no meaning for a request. */
function unknownIn(text: string, code: Code): string[] {
  const rest = withoutKnownWords(text.replace(knownIn(code), ' ')).replace(particles, ' ');
  // The endings of Japanese verbs are endless, and say little.
  const word = code === 'ja' ? /[\p{Script=Han}\p{Script=Katakana}]{2,}/gu : /\p{L}{2,}/gu;
  return (rest.match(word) ?? []).filter((each) => code !== 'ar' || !isKnown(each));
}
const isStrange = (text: string, code: Code) => unknownIn(text, code).length > 0;

/** "主教座堂博物馆" is one museum that we don't know, and not all museums. */
export const isPartOfName = (part: string, code: Code): boolean =>
  isEastern(code) &&
  [...part.matchAll(code === 'ar' ? behind : before)].some((found) =>
    isStrange(found.at(-1)!, code),
  );

const clock = /\d+ ?(?:時半?|点半?|시|분|分|時間|시간|小时|日)?/gu;
const spoken = new RegExp(patternsOf(...callWords, 'food', 'lunch', 'dinner'), 'gu');

/** Whether a part of a request holds a word that has no place in what we have understood of it. */
export const isUnread = (part: string, code: Code): boolean =>
  isEastern(code) && isStrange(part.replace(spoken, ' ').replace(clock, ' '), code);

/** "周二晚上跟朋友吃饭" says more than a kind of food or place and a day. */
export const saysUnknown = (plain: string, code: string): boolean =>
  isEastern(code) && isStrange(plain.replace(anyKind, ' '), code);
