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

/** The pattern of a kind of word in all languages together, as `source` for building others. */
export const wordsOf = (name: ListName) => anyOf(tables.flatMap((table) => table[name]));

export function has(text: string, name: ListName): boolean {
  if (!kept.has(name)) kept.set(name, new RegExp(wordsOf(name), 'u'));
  return kept.get(name)!.test(text);
}

function numbersIn(name: 'numbers' | 'ordinals' | 'spans'): Map<string, number> {
  return new Map(
    tables.flatMap((table) =>
      Object.entries(table[name]).map(([word, value]) => [plainText(word), value as number]),
    ),
  );
}

const numberWords = numbersIn('numbers');
export const ordinalWords = numbersIn('ordinals');
export const spanWords = numbersIn('spans');
export const spanPattern = new RegExp(anyOf([...spanWords.keys()]), 'u');

/** One number, in digits or in words. */
export const numberSource = `(?:\\d+|${anyOf([...numberWords.keys()])})`;

export const numberOf = (text: string): number => {
  const plain = plainText(text);
  return /^\d+$/.test(plain) ? Number(plain) : (numberWords.get(plain) ?? 0);
};

export const interestPatterns: [string, RegExp][] = Object.keys(en.interests).map((tag) => [
  tag,
  new RegExp(anyOf(tables.flatMap((table) => table.interests[tag as 'local'])), 'u'),
]);

let known: Set<string> | null = null;

/** Whether the planner has a meaning for a word, so that it is no name. */
export function isKnownWord(word: string): boolean {
  known ??= new Set(
    tables
      .flatMap((table) => Object.values({ ...table, ...table.interests }))
      .flatMap((list) => (Array.isArray(list) ? list : Object.keys(list)))
      .flatMap((phrase) => plainText(phrase).split(/[ '-]/)),
  );
  return known.has(word);
}
