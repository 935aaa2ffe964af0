import { DENSE } from '../../../../src/sentences/learned/stretches';
import { numberOf } from '../../../../src/sentences/learned/soundsOf';
import { isMark, typeOf, type Token } from '../token';
import type { Language } from '../wordsOf';

/** Stretches of so many letters: where a character says more, of fewer. */
const lengths = (word: string) => (DENSE.test(word) ? [1, 2, 3] : [3, 4, 5]);

const stretchesIn = (word: string): string[] => {
  const whole = ` ${word} `;
  return lengths(word).flatMap((length) =>
    Array.from({ length: Math.max(0, whole.length - length + 1) }, (_, at) =>
      whole.slice(at, at + length),
    ),
  );
};

const inPairs = (all: string[]) => all.slice(1).map((one, at) => `${all[at]} ${one}`);

/**
 * What is heard of a request: its marks without their values, so that every castle sounds alike, its codes,
 * which are the same in all languages, and its other words, each by itself, in pairs and by their letters.
 */
export function soundsOf(tokens: Token[], language: Language): number[] {
  const types = ['^', ...tokens.flatMap((one) => typeOf(one) || []), '$'];
  const words = ['^', ...tokens.map((one) => (isMark(one) ? typeOf(one) : one.said)), '$'];
  const others = tokens.filter((one) => !isMark(one));
  const heard = [
    ...types.map((one) => `type ${one}`),
    ...inPairs(types).map((one) => `types ${one}`),
    ...words.map((one) => `${language} ${one}`),
    ...inPairs(words).map((one) => `${language} ${one}`),
    ...others.flatMap(({ said }) => stretchesIn(said)),
  ];
  return [...new Set(heard)].map(numberOf);
}
