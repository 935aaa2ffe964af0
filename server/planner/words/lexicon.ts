import ar from './languages/ar.json';
import de from './languages/de.json';
import en from './languages/en.json';
import es from './languages/es.json';
import fr from './languages/fr.json';
import ja from './languages/ja.json';
import ko from './languages/ko.json';
import zh from './languages/zh.json';
import { anyOf, plainText } from './plainText';

const languages = { ar, de, en, es, fr, ja, ko, zh };
export const languageCodes = Object.keys(languages);

type Words = typeof en;
type ListName = { [K in keyof Words]: Words[K] extends string[] ? K : never }[keyof Words];

const tables = Object.values(languages) as unknown as Words[];
const kept = new Map<string, RegExp>();
const sources = new Map<string, string>();

/** A kind of word in each language. */
export const listsOf = (name: ListName): Record<string, string[]> =>
  Object.fromEntries(Object.entries(languages).map(([code, table]) => [code, table[name]]));

/** The pattern of a kind of word in all languages together, as `source` for building others. */
export function wordsOf(name: ListName): string {
  const source = sources.get(name) ?? anyOf(tables.flatMap((table) => table[name]));
  sources.set(name, source);
  return source;
}

/** The same in the languages that write blanks between their words, and in the others. */
export const spacedWordsOf = (name: ListName) =>
  anyOf([ar, de, en, es, fr].flatMap((table) => table[name]));
export const joinedWordsOf = (name: ListName) =>
  anyOf([ja, ko, zh].flatMap((table) => table[name]));

export function has(text: string, name: ListName): boolean {
  if (!kept.has(name)) kept.set(name, new RegExp(wordsOf(name), 'u'));
  return kept.get(name)!.test(text);
}

function numbersIn(
  name: 'numbers' | 'ordinals' | 'spans' | 'daysAhead' | 'feasts' | 'together' | 'twins',
): Map<string, number> {
  return new Map(
    tables.flatMap((table) =>
      Object.entries(table[name]).map(([word, value]) => [plainText(word), value]),
    ),
  );
}

const numberWords = numbersIn('numbers');
export const ordinalWords = numbersIn('ordinals');
/** "Tomorrow" is 1 day ahead. */
export const aheadWords = numbersIn('daysAhead');
/** Days after Easter Sunday: "Good Friday" is -2. */
export const feastWords = numbersIn('feasts');
/** "Zu dritt" are 3. */
export const togetherWords = numbersIn('together');
/** "Triplets" are 3 children. */
export const twinWords = numbersIn('twins');
export const spanWords = numbersIn('spans');
export const spanPattern = new RegExp(anyOf([...spanWords.keys()]), 'u');

/** One number, in digits or in words. */
export const numberSource = `(?:\\d+|${anyOf([...numberWords.keys()])})`;

/** The same in one language: "à dos" is no Spanish "two". */
export const numberIn = (language: keyof typeof languages): string =>
  `(?:\\d+|${anyOf(Object.keys(languages[language].numbers))})`;

/**
 * A number, in group 1, before one of these words. Number words count in their own language only:
 * "à Rome trois jours" isn't "a day".
 */
export function countedSource(name: ListName): string {
  const own = tables.map((table) => {
    const numbers = anyOf(Object.keys(table.numbers));
    // Without blanks between the words, "쌍둥이와 로마 일주일" has no number before its week.
    const isSpaced = /^[\p{Script=Latin}\p{Script=Arabic}]/u.test(Object.keys(table.numbers)[0]);
    const word = isSpaced ? '(?:(?!paar )\\p{L}+ )?' : '';
    return `${numbers}(?=[ -]?${word}${anyOf(table[name])})`;
  });
  // "إخوتي الثلاثة أسبوع": an Arabic number with an article counts what stands before it.
  return `(\\d+|(?<!ال)(?:${own.join('|')}))[ -]?(?:\\p{L}+ )?${wordsOf(name)}`;
}

export const numberOf = (text: string): number => {
  const plain = plainText(text);
  return /^\d+$/.test(plain) ? Number(plain) : (numberWords.get(plain) ?? 0);
};

type Interest = keyof typeof en.interests;
const interests = Object.keys(en.interests) as Interest[];

export const interestPatterns = interests.map(
  (tag) => [tag, new RegExp(anyOf(tables.flatMap((table) => table.interests[tag])), 'u')] as const,
);

const keptInterests = new Map<string, typeof interestPatterns>();

/** The same in the languages of a text only: "que no sea caro" isn't about the sea. */
export function interestPatternsFor(plain: string): typeof interestPatterns {
  const codes = languagesOf(plain) as (keyof typeof languages)[];
  const key = codes.join();
  const patterns =
    keptInterests.get(key) ??
    interests.map((tag) => {
      const words = codes.flatMap((code) => languages[code].interests[tag]);
      return [tag, new RegExp(anyOf(words), 'u')] as const;
    });
  keptInterests.set(key, patterns);
  return patterns;
}

type Kitchen = keyof typeof en.diets;
type Food = keyof typeof en.foods;
/** How somebody eats, or what they can't or won't eat. */
export type Diet = Kitchen | Food;

export const isFood = (diet: Diet): diet is Food => diet in en.foods;

export const dietPatterns = (Object.keys(en.diets) as Kitchen[]).map(
  (diet) => [diet, new RegExp(anyOf(tables.flatMap((table) => table.diets[diet])), 'u')] as const,
);

export const foodPatterns = (Object.keys(en.foods) as Food[]).map(
  (food) => [food, new RegExp(anyOf(tables.flatMap((table) => table.foods[food])), 'u')] as const,
);

/** What people sleep in who want no hotel. */
export type StayKind = keyof typeof en.stays;

/** What people ask for one of, wherever that is. */
export type Sought = keyof typeof en.sought;

export const soughtPatterns = (Object.keys(en.sought) as Sought[]).map(
  (kind) => [kind, new RegExp(anyOf(tables.flatMap((table) => table.sought[kind])), 'u')] as const,
);

/** As it is called in a language. */
export const soughtName = (kind: Sought, language: string): string =>
  (languages[language as keyof typeof languages] ?? en).sought[kind][0];

export const stayPatterns = (Object.keys(en.stays) as StayKind[]).map(
  (kind) => [kind, anyOf(tables.flatMap((table) => table.stays[kind]))] as const,
);

let known: Set<string> | null = null;

/** Whether the planner has a meaning for a word, so that it is no name. */
export function isKnownWord(word: string): boolean {
  known ??= new Set(
    tables.flatMap(phrasesIn).flatMap((phrase) => plainText(phrase).split(/[ '-]/)),
  );
  return known.has(word);
}

let joined: RegExp | null = null;

/** A text in Chinese, Japanese or Korean with a blank for each word that has a meaning. */
export function withoutKnownWords(plain: string): string {
  const phrases = () => [ja, ko, zh].flatMap((table) => phrasesIn(table as unknown as Words));
  joined ??= new RegExp(anyOf(phrases().filter((phrase) => phrase.length > 1)), 'gu');
  return plain.replace(joined, ' ');
}

const phrasesIn = (table: Words) =>
  Object.values({
    ...table,
    ...table.interests,
    ...table.diets,
    ...table.foods,
    ...table.stays,
    ...table.sought,
  }).flatMap((list) => (Array.isArray(list) ? list : Object.keys(list)));
const latin = ['de', 'en', 'es', 'fr'] as const;
let vocabularies: [string, Set<string>][] | null = null;

/** The languages of which a text has the most words; for other scripts than Latin, their own. */
export function languagesOf(plain: string): string[] {
  if (/\p{Script=Hangul}/u.test(plain)) return ['ko'];
  if (/[\u3040-\u30ff]/.test(plain)) return ['ja'];
  if (/\p{Script=Han}/u.test(plain)) return ['zh', 'ja'];
  if (/\p{Script=Arabic}/u.test(plain)) return ['ar'];
  vocabularies ??= latin.map((code) => [
    code,
    new Set(
      phrasesIn(languages[code] as unknown as Words).flatMap((phrase) =>
        plainText(phrase).split(/[ '-]/),
      ),
    ),
  ]);
  const words = plain.match(/\p{L}+/gu) ?? [];
  const counts = vocabularies.map(([, known]) => words.filter((word) => known.has(word)).length);
  return latin.filter((_, at) => counts[at] === Math.max(...counts));
}
