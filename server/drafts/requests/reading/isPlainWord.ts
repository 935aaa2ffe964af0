import { plainText } from '../../../planner/words/plainText';
import plainWords from './plainWords.json';

const all = new Set(Object.values(plainWords).flatMap((words) => plainText(words).split(' ')));

/** Whether a plain word is ordinary in some language, and no slip in a name: "office" is no "Offices". */
export const isPlainWord = (word: string): boolean => all.has(word);
