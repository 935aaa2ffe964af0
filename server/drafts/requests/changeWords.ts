import { anyOf, plainText } from '../../planner/words/plainText';
import words from './changeWords.json';

export type ChangeWord = keyof typeof words;

const patterns = new Map<ChangeWord, RegExp>();

/** The pattern of what travellers write for a change, in all languages together. */
function patternOf(word: ChangeWord): RegExp {
  const known = patterns.get(word);
  if (known) return known;
  const pattern = new RegExp(anyOf(Object.values(words[word]).flat()), 'u');
  patterns.set(word, pattern);
  return pattern;
}

/** `text` is plain. */
export const asks = (text: string, ...kinds: ChangeWord[]) =>
  kinds.some((word) => patternOf(word).test(text));

let known: Set<string> | null = null;

/** Whether a plain word belongs to a request, so that it is no name. */
export function isChangeWord(word: string): boolean {
  known ??= new Set(
    Object.values(words)
      .flatMap((table) => Object.values(table).flat())
      .flatMap((phrase) => plainText(phrase).split(/[ '-]/)),
  );
  return known.has(word);
}
