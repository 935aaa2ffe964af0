import { numberSource } from '../../../planner/words/lexicon';
import { plainText } from '../../../planner/words/plainText';
import { asks, patternsOf } from '../words/changeWords';
import { callWords } from '../words/sightsMeant';
import { knownIn, type Code } from './orderWords';
import plainWords from './plainWords.json';

/** Words that change nothing of what a request asks for, in the languages that set off their words. */
const small: Partial<Record<Code, Set<string>>> = Object.fromEntries(
  Object.entries(plainWords).map(([code, words]) => [code, new Set(plainText(words).split(' '))]),
);
const kind = new RegExp(patternsOf(...callWords, 'coffee'), 'gu');
const number = new RegExp(`^(?:${numberSource})$`, 'u');

/** The words of a part that have no place in what we have understood of it. */
export function strangeIn(part: string, code: Code): string[] {
  const own = small[code];
  if (!own) return [];
  const isSmall = (word: string) =>
    word.length < 2 ||
    own.has(word) ||
    number.test(word) ||
    /^(?:[ap]\.?m|uhr|h\d*|o'clock)$/.test(word) ||
    (/['-]/.test(word) && word.split(/['-]/).every(isSmall));
  const rest = part.replace(kind, ' ').replace(knownIn(code), ' ');
  return (rest.match(/\p{Script=Latin}[\p{Script=Latin}'-]*/gu) ?? []).filter(
    (word) => !isSmall(word),
  );
}

const person =
  /(?<!\p{L})(?:i|i'm|i'll|we|we'll|we're|it|it's|that|that's|they|she|he|ich|wir|es|das|uns|mir|mich|je|j'|on|nous|c'est|ca|il|elle|me|nos|es|esta|estamos|vamos)(?!\p{L})/u;

/** "…seen it before": it tells why, and asks for nothing. */
export const isReason = (part: string, code: Code, isAlone: boolean): boolean =>
  !small[code] ||
  (!asks(part, 'add', 'wish', 'replace', 'swap') && (!isAlone || person.test(part)));
