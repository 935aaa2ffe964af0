import { inSteps } from '../../core/inSteps';
import { isOrdinaryWord } from '../../planner/words/ordinaryWords';
import { languageCodes, phrasesIn, wordsOf } from './wordsOf';

/** Makes the lists of all languages before the first request: names of sights are compared with each. */
export const prepareWords = (): Promise<void> =>
  inSteps(
    languageCodes.flatMap((code) => [
      () => phrasesIn(code),
      () => wordsOf(code),
      () => isOrdinaryWord('', code),
    ]),
  );
