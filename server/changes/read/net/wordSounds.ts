import { DENSE } from '../../../../src/sentences/learned/stretches';

/** A number for a word or a stretch of one that looks random and is always the same. */
function numberOf(said: string, below: number): number {
  let number = 2166136261;
  for (const byte of Buffer.from(said)) number = Math.imul(number ^ byte, 16777619) >>> 0;
  // The first row is for nothing.
  return (number % (below - 1)) + 1;
}

const MOST = 12;

/** The rows of a word, and of the stretches of letters by which it is like others. */
export function soundsOfWord(
  said: string,
  words: number,
  stretches: number,
): { word: number; parts: number[] } {
  const letters = [...`^${said}$`];
  const lengths = DENSE.test(said) ? [1, 2] : [3, 4];
  const all = lengths.flatMap((length) =>
    Array.from({ length: Math.max(0, letters.length - length + 1) }, (_, at) =>
      letters.slice(at, at + length).join(''),
    ),
  );
  const own = all.length > MOST ? [...all.slice(0, MOST / 2), ...all.slice(-MOST / 2)] : all;
  return {
    word: numberOf(`w${said}`, words),
    parts: own.map((part) => numberOf(`g${part}`, stretches)),
  };
}
