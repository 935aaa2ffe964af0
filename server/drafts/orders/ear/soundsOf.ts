import { DENSE } from '../../../../src/sentences/learned/stretches';
import { numberOf } from '../../../../src/sentences/learned/soundsOf';
import { isMark, typeOf, type Token } from '../token';
import type { Language } from '../wordsOf';

/** Stretches of so many letters; where a character says more, of fewer. */
const lengthsIn = (text: string) => (DENSE.test(text) ? [1, 2, 3] : [3, 4, 5]);

const stretchesIn = (text: string): string[] =>
  lengthsIn(text).flatMap((length) =>
    Array.from({ length: Math.max(0, text.length - length + 1) }, (_, at) =>
      text.slice(at, at + length),
    ),
  );

const pairs = (all: string[], apart = 1) =>
  all.slice(apart).map((one, at) => `${apart} ${all[at]} ${one}`);

/**
 * What is heard of a request: its marks without their values, so that every castle sounds alike; its codes,
 * which are the same in all languages; and its words and letters.
 */
export function soundsOf(tokens: Token[], language: Language): number[] {
  const types = ['^', ...tokens.filter(({ is }) => is).map(typeOf), '$'];
  const words = tokens.map((one) => (isMark(one) ? `@${typeOf(one)}` : one.said));
  const marks = [...new Set(tokens.filter(isMark).map(({ is }) => is))].sort();
  const heard = [
    ...[...types, ...[1, 2, 3].flatMap((apart) => pairs(types, apart))].map((one) => `is ${one}`),
    ...[...words, ...pairs(['^', ...words, '$'])].map((one) => `${language} ${one}`),
    ...stretchesIn(` ${words.join(' ')} `),
    `all ${marks.join()}`,
  ];
  return [...new Set(heard)].map(numberOf);
}
