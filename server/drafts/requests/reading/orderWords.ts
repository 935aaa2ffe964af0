import { anyOf } from '../../../planner/words/plainText';
import table from './orderWords.json';

export type OrderWord = keyof typeof table;
export type Code = keyof (typeof table)['so'];

const kept = new Map<string, RegExp>();

/** What one language writes for a thing that a request may say; another's "no" is none here. */
export function patternIn(code: Code, word: OrderWord): RegExp {
  const key = `${code} ${word}`;
  const known = kept.get(key);
  if (known) return known;
  const pattern = new RegExp(anyOf(table[word][code]), 'gu');
  kept.set(key, pattern);
  return pattern;
}

const all = new Map<Code, RegExp>();

/** Every word of one language that a request may say. */
export function knownIn(code: Code): RegExp {
  const known = all.get(code);
  if (known) return known;
  const words = Object.values(table).flatMap((lists) => lists[code]);
  const pattern = new RegExp(anyOf(words), 'gu');
  all.set(code, pattern);
  return pattern;
}

export const spotIn = (code: Code, word: OrderWord, text: string): number => {
  const pattern = patternIn(code, word);
  pattern.lastIndex = 0;
  return pattern.exec(text)?.index ?? -1;
};

export const saysIn = (code: Code, word: OrderWord, text: string): boolean =>
  spotIn(code, word, text) >= 0;

/** What a request can say, in the order in which it is read: "abends essen" is dinner, and no evening. */
const said = [
  'sameDay',
  'eachDay',
  'longer',
  'calmer',
  'lessWalking',
  'cheaper',
  'insteadOf',
  'replace',
  'more',
  'other',
  'lunch',
  'dinner',
  'sunset',
  'forenoon',
  'afternoon',
  'evening',
  'trip',
  'swap',
  'remove',
  'free',
  'food',
  'fewer',
  'from',
  'earlier',
  'later',
  'before',
  'after',
  'end',
  'begin',
  'only',
  'move',
  'stay',
  'add',
  'not',
  'or',
  'late',
  'first',
  'everything',
  'sights',
  'one',
] as const satisfies OrderWord[];

export type Said = (typeof said)[number];

/** All that a plain text says, each word once. */
export function wordsSaid(code: Code, text: string): Set<Said> {
  const found = new Set<Said>();
  let rest = text;
  for (const word of said) {
    const next = rest.replace(patternIn(code, word), ' \u0001 ');
    if (next !== rest) found.add(word);
    rest = next;
  }
  return found;
}
