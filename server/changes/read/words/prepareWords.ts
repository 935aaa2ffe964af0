import { inSteps } from '../../../core/inSteps';
import { isOrdinaryWord } from '../../../planner/words/ordinaryWords';
import { learnedWeights } from '../net/weights';
import { languageCodes, phrasesIn, wordsOf } from './wordsOf';

/** Makes all that is needed to read requests before the first request: names of sights are compared with each. */
export const prepareWords = (): Promise<void> =>
  inSteps([
    learnedWeights,
    ...languageCodes.flatMap((code) => [
      () => phrasesIn(code),
      () => wordsOf(code),
      () => isOrdinaryWord('', code),
    ]),
  ]);
