import cityNames from '../../../src/sentences/cityNames.json';
import { joinChinese } from '../../../src/wording/chineseBlanks';
import { languageCodes } from './lexicon';
import regions from './regions.json';
import townNames from './townNames.json';
import words from './tripWords.json';

export type TextKey = keyof typeof words;

export const isTextKey = (key: string): key is TextKey => key in words;

/** The words that the planner writes itself, in the traveller's language. */
export interface TripWords {
  language: string;
  say: (key: TextKey, parameters: Record<string, string | number>) => string;
  /** "Rome, Florence and Venice" */
  list: (names: string[]) => string;
  /** "Rome, Florence or Venice" */
  choice: (names: string[]) => string;
  /** The name of a town or a region, or the same name where the language has none of its own. */
  place: (name: string) => string;
  country: (code: string) => string | undefined;
  /** The name of a month from 1 to 12. */
  month: (number: number) => string;
  /** "Monday, 28 December" */
  day: (date: string) => string;
  /** "28 December" */
  date: (date: string) => string;
  /** "Monday" for 1, "Sunday" for 7. */
  weekday: (number: number) => string;
  /** "2½ hours" */
  duration: (minutes: number) => string;
}

type Names = Record<string, Record<string, string | string[]> | undefined>;
const placeNames: Names = {
  ...townNames,
  ...cityNames,
  ...Object.fromEntries(regions.map(({ name, names }) => [name, names])),
};

const known = new Map<string, TripWords>();

/** `locale` may be any language tag; one that the app doesn't speak reads English. */
export function tripWords(locale = 'en'): TripWords {
  const asked = locale.split(/[-_,;]/)[0].toLowerCase();
  const language = languageCodes.includes(asked) ? asked : 'en';
  const words = known.get(language) ?? wordsIn(language);
  known.set(language, words);
  return words;
}

function wordsIn(language: string): TripWords {
  // British English writes lists without a comma before "and".
  const british = language === 'en' ? 'en-GB' : language;
  const list = new Intl.ListFormat(british);
  const choice = new Intl.ListFormat(british, { type: 'disjunction' });
  const plural = new Intl.PluralRules(language);
  const countries = new Intl.DisplayNames([language], { type: 'region', fallback: 'none' });
  const join =
    language === 'zh'
      ? joinChinese
      : (before: string, value: string, after: string) => before + value + after;
  const joined = (format: Intl.ListFormat, names: string[]) =>
    format.formatToParts(names).reduce((told, { value }) => join(told, value, ''), '');
  return {
    language,
    say(key, parameters) {
      const text = (words[key] as Record<string, string | Record<string, string>>)[language];
      const form =
        typeof text === 'string'
          ? text
          : (text[plural.select(Number(parameters.count ?? parameters.minutes))] ?? text.other);
      return Object.entries(parameters).reduce(
        (told, [name, value]) =>
          told.split(`{{${name}}}`).reduce((before, after) => join(before, String(value), after)),
        form,
      );
    },
    // Koreans write no "and" between places, and an English pair has one at most.
    list: (names) =>
      language === 'ko' || (language === 'en' && names.length === 2 && / and /.test(names.join()))
        ? names.join(', ')
        : joined(list, names),
    choice: (names) => joined(choice, names),
    place: (name) => (placeNames[name]?.[language] as string | undefined) ?? name,
    country: (code) => countries.of(code),
    month: (number) =>
      new Date(2000, number - 1).toLocaleDateString(language, {
        // The app writes 4月 in Chinese as well, and not 四月.
        month: language === 'zh' ? 'short' : 'long',
      }),
    day: (date) => dayIn(date, language, { weekday: 'long' }),
    date: (date) => dayIn(date, british),
    weekday: (number) =>
      new Date(Date.UTC(2024, 0, number)).toLocaleDateString(language, {
        timeZone: 'UTC',
        weekday: 'long',
      }),
    duration: (minutes) => inHours(minutes, language),
  };
}

/** A day of a month, with what else is wanted of it. */
function dayIn(date: string, language: string, more: Intl.DateTimeFormatOptions = {}): string {
  const written = new Date(date).toLocaleDateString(language, {
    timeZone: 'UTC',
    numberingSystem: 'latn',
    month: 'long',
    day: 'numeric',
    ...more,
  });
  return language === 'fr' ? written.replace(/(?<!\d)1 /, '1er ') : written;
}

/** "4 jours", "4日", "4 天": Japanese has no blank there and Chinese has one, whatever `Intl` says. */
export const inUnits = (count: number, unit: 'minute' | 'hour' | 'day', language: string): string =>
  new Intl.NumberFormat(language, {
    numberingSystem: 'latn',
    style: 'unit',
    unit,
    unitDisplay: 'long',
  })
    .format(count)
    .replace(/(?<=\d) ?(?=\p{Script=Han})/u, language === 'zh' ? ' ' : '');

/** To the half hour. */
function inHours(minutes: number, language: string): string {
  const half = Math.max(1, Math.round(minutes / 30)) / 2;
  if (language === 'en') {
    if (half <= 1) return half === 1 ? 'an hour' : 'half an hour';
    return `${String(half).replace('.5', '½')} hours`;
  }
  return half < 1 ? inUnits(30, 'minute', language) : inUnits(half, 'hour', language);
}

export const english = tripWords('en');
