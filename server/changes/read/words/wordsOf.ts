import { hourNumbers } from '../../../planner/reading/hours/hoursIn';
import { inSimplifiedChinese, plainText } from '../../../planner/words/plainText';
import { spelt } from '../../../planner/words/spellOut';
import { lettersOf } from './endings';
import type { Token } from '../tokens/token';
import ar from './ar.json';
import de from './de.json';
import en from './en.json';
import es from './es.json';
import fr from './fr.json';
import ja from './ja.json';
import ko from './ko.json';
import zh from './zh.json';

const languages: Record<Language, Record<string, string>> = { ar, de, en, es, fr, ja, ko, zh };
export type Language = 'ar' | 'de' | 'en' | 'es' | 'fr' | 'ja' | 'ko' | 'zh';
export const languageCodes = Object.keys(languages) as Language[];

/** What a phrase means: "tonight" is a day, and a part of it. */
type Meaning = Pick<Token, 'is' | 'value' | 'sort'>[];

export interface Words {
  phrases: Map<string, Meaning>;
  /** What is written together with the word behind it, as "and" in Arabic, or before it: "ponlo". */
  fronts: [letters: string, Meaning][];
  backs: [letters: string, Meaning][];
  /** What stands between two words that are written as one: "Dienstag-s-programm". */
  links: string[];
  /** Words that begin so are others without their dots. */
  umlauts: string[];
  /** What small words mean at the end of a clause: "zieh es vor". */
  closing: Map<string, Meaning>;
  /** And before a day or an hour with which a message begins: "no Thursday". */
  opening: Map<string, Meaning>;
  /** What makes a figure a position: "3rd". */
  nth: string[];
  /** Behind these, a figure is a date: "le 7", "el 7". */
  dates: string[];
  /** Phrases without their spaces, which Koreans set as they please. */
  together: Map<string, Meaning>;
  /** What other words end in that only tell something: "they say it's …" in Korean. */
  tells: string[];
  /** What stands behind a noun of one syllable; beside other letters it is a part of another word. */
  particles: string[];
  longest: number;
}

/** "ahead:0 part:evening", "kind:cafe:churros" */
const meaningOf = (key: string): Meaning =>
  key
    .split(' ')
    .filter(Boolean)
    .map((one) => {
      const [is, value, sort] = one.split(':').map((each) => each.replaceAll('_', ' '));
      if (value === undefined) return { is };
      return {
        is,
        value: /^-?\d+$/.test(value) ? Number(value) : value,
        ...(sort && { sort }),
      };
    });

const small: Meaning = [{ is: '' }];

const dotted: Record<string, string> = { ä: 'ae', ö: 'oe', ü: 'ue' };
const keptUmlauts = new Map<Language, RegExp>();
/**
 * The plain text of a language: Chinese is written in one way, and "wir würden" isn't "wir wurden", as `umlauts` begin
 * such words.
 */
export function plainIn(text: string, code: Language): string {
  const { umlauts } = languages[code];
  if (code === 'zh') return plainText(inSimplifiedChinese(text));
  if (!umlauts) return plainText(text);
  const words =
    keptUmlauts.get(code) ?? new RegExp(`(?<!\\p{L})(?:${spelt(umlauts).join('|')})`, 'giu');
  keptUmlauts.set(code, words);
  const kept = (word: string) => word.replace(/[äöü]/gi, (letter) => dotted[letter.toLowerCase()]);
  return plainText(text.normalize('NFC').replace(words, kept));
}

const keptPhrases = new Map<Language, [key: string, phrase: string][]>();
/** Every phrase of a language's lists, with the key that it stands under. */
export function phrasesIn(code: Language): [key: string, phrase: string][] {
  const phrases =
    keptPhrases.get(code) ??
    Object.entries(languages[code]).flatMap(([key, list]) =>
      spelt(list).map((phrase): [string, string] => [key, plainIn(phrase, code)]),
    );
  keptPhrases.set(code, phrases);
  return phrases;
}

const ofLetters = ['umlauts', 'links', 'nth', 'dates', 'tells', 'particles'] as const;
const hangul = /\p{Script=Hangul}/u;
const isOfLetters = (key: string): key is (typeof ofLetters)[number] =>
  (ofLetters as readonly string[]).includes(key);

function read(code: Language): Words {
  const words: Words = {
    phrases: new Map(),
    fronts: [],
    backs: [],
    links: [],
    closing: new Map(),
    opening: new Map(),
    umlauts: [],
    nth: [],
    dates: [],
    together: new Map(),
    tells: [],
    particles: [],
    longest: 0,
  };
  for (const [word, value] of hourNumbers(code)) words.phrases.set(word, [{ is: 'number', value }]);
  for (const [key, phrase] of phrasesIn(code)) {
    const found = meaningOf(key.replace(/^-|-$/g, ''));
    const meaning = found.length ? found : small;
    if (key === 'tells') words.tells.push(lettersOf(phrase));
    else if (isOfLetters(key)) words[key].push(phrase);
    else if (key.endsWith('-')) words.fronts.push([phrase, meaning]);
    else if (key.startsWith('-')) words.backs.push([phrase, meaning]);
    else if (key.endsWith('^')) words.opening.set(phrase, meaningOf(key.slice(0, -1)));
    else if (key.endsWith('$')) words.closing.set(phrase, meaningOf(key.slice(0, -1)));
    else words.phrases.set(phrase, meaning);
    words.longest = Math.max(words.longest, phrase.length);
  }
  for (const [phrase, meaning] of words.phrases)
    if (hangul.test(phrase) && phrase.includes(' '))
      words.together.set(phrase.replace(/ /g, ''), meaning);
  for (const letters of [words.fronts, words.backs])
    letters.sort(([one], [other]) => other.length - one.length);
  return words;
}

const kept = new Map<Language, Words>();

export function wordsOf(code: Language): Words {
  const words = kept.get(code) ?? read(code);
  kept.set(code, words);
  return words;
}
