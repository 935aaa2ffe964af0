import { languagesOf } from '../../../planner/words/lexicon';
import { isOrdinaryWord } from '../../../planner/words/ordinaryWords';
import { languageCodes, wordsOf, type Language } from './wordsOf';

const isLanguage = (code: string): code is Language => (languageCodes as string[]).includes(code);
const latin = ['de', 'en', 'es', 'fr'] as const satisfies Language[];

/** How many words of a plain text a language has, phrases counted by their words. */
function known(words: string[], code: Language): number {
  const { phrases } = wordsOf(code);
  let count = 0;
  for (let at = 0; at < words.length;) {
    const most = Math.min(4, words.length - at);
    const length = Array.from({ length: most }, (_, index) => most - index).find((size) =>
      phrases.has(words.slice(at, at + size).join(' ')),
    );
    const isOrdinary = /^\p{L}{3,}$/u.test(words[at]) && isOrdinaryWord(words[at], code);
    count += length ?? (isOrdinary ? 1 : 0);
    at += length ?? 1;
  }
  return count;
}

/** Fewer letters are a word of some language by chance: "10 am", "10 o'clock". */
const SHORT = 2;

/** "What's", "we'd": what is left of the short word is a word of no language. */
const shortened = /(?<=\p{L}{2})'(?:s|m|d|t|re|ve|ll)(?!\p{L})/gu;

/** The language of a plain request; `own`, that of the talk or the app, unless it certainly is another one. */
export function languageOf(plain: string, own: string): Language {
  const likely = languagesOf(plain).filter(isLanguage);
  const app = isLanguage(own) ? own : 'en';
  if (!likely.some((code) => (latin as readonly string[]).includes(code)))
    return likely.includes(app) ? app : (likely[0] ?? app);
  const words = plain.replace(shortened, '').match(/\p{L}+|\d+/gu) ?? [];
  const scores = latin.map((code) => known(words, code) + (likely.includes(code) ? 0.5 : 0));
  const best = Math.max(...scores);
  const spoken = latin.filter((_, at) => scores[at] === best);
  if (best < 1 || (spoken as string[]).includes(app)) return app;
  const letters = words.filter((word) => /\p{L}/u.test(word));
  if (letters.every((word) => word.length <= SHORT)) return app;
  // "Merci" alone is said in German, too.
  const isWhole = spoken.length === 1 && known(letters, spoken[0]) === letters.length;
  return best >= 2 || isWhole ? spoken[0] : app;
}
