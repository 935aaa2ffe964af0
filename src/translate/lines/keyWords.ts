import { isEnglishFunctionWord, lineWords } from '@/assistant/words/glossary';

/** More would cost a request each. */
const MAX_KEY_WORD_HINTS = 3;

/** An English word, and how the target language says it. */
export interface KeyWordHint {
  english: string;
  translations: readonly string[];
}

const SAME_STEM = 5;

/** "sleeping" and "sleeps", "bus" and "buses". */
function areAlike(one: string, other: string): boolean {
  const [short, long] = one.length <= other.length ? [one, other] : [other, one];
  if (short.length < 3) return false;
  return (
    long.startsWith(short) ||
    (short.length >= SAME_STEM && long.startsWith(short.slice(0, SAME_STEM)))
  );
}

/** The words with a meaning of their own that an English text lost in another wording of it. */
export function missingKeyWords(text: string, other: string): string[] {
  const there = lineWords(other);
  return [...new Set(lineWords(text))]
    .filter((word) => word.length >= 3 && !isEnglishFunctionWord(word))
    .filter((word) => !there.some((one) => areAlike(word, one)))
    .slice(0, MAX_KEY_WORD_HINTS);
}

/** Key words that a new translation leaves in English, although the model was told another word. */
export function echoedKeyWords(
  keyWords: string[],
  translation: string,
  former: string,
  hints: KeyWordHint[],
): string[] {
  const [now, before] = [lineWords(translation), lineWords(former)];
  const isHinted = (word: string) =>
    hints.some(
      ({ english, translations }) =>
        english === word && !lineWords(translations.join(' ')).includes(word),
    );
  return keyWords.filter((word) => now.includes(word) && !before.includes(word) && isHinted(word));
}
