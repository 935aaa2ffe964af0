import { isOrdinaryWord } from '../../../planner/words/ordinaryWords';
import { languageCodes, wordsOf } from './wordsOf';

/** "Lokal" and "café" mean any, also where a table is called so. */
export const isPhrase = (name: string): boolean =>
  languageCodes.some((code) => wordsOf(code).phrases.has(name));

/** "After dark" is none of the bars that the guide calls so, and "with dinner" no cruise. */
export const isTime = (name: string): boolean =>
  languageCodes.some((code) => {
    const isOf = (words: string) => wordsOf(code).phrases.get(words)?.[0]?.is ?? '';
    return isOf(name) === 'part' || isOf(name.split(' ').at(-1)!) === 'meal';
  });

/** "Pastel de nata" is what they have, in whichever house. */
export const isFood = (name: string): boolean =>
  languageCodes.some((code) =>
    wordsOf(code)
      .phrases.get(name)
      ?.some(({ is, sort }) => is === 'dish' || !!sort),
  );

/** "Table" and "lemon" are words of some language. */
export const isOrdinary = (word: string): boolean =>
  languageCodes.some((code) => isOrdinaryWord(word, code));
