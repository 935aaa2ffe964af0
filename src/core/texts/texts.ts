import { showPageLanguage } from '@/platform/language/pageLanguage';
import { joinChinese } from '@/wording/chineseBlanks';

import { isolated } from './isolated';
import { DEFAULT_LOCALE, isRtlLocale, type LocaleCode, spokenLocale } from './locales';
import { type CountForms, pluralText } from './plural';

export type TextParameters = Record<string, string | number | boolean | null | undefined>;

/** A text with `{{name}}` where a parameter goes, its forms for the parameter `count`, or a function. */
export type TextEntry = string | CountForms | ((parameters: TextParameters) => string);
/** One text in all languages. An empty one shows the English instead. */
export type TextRow = Record<LocaleCode, TextEntry>;

/** The texts of one feature, typed by their keys. */
export interface Texts<K extends string> {
  rows: Record<K, TextRow>;
  /** In the current language. Views use `useTexts`, which follows a change of language. */
  t(key: K, parameters?: TextParameters): string;
}

const known = new Map<string, TextRow>();
const listeners = new Set<(locale: LocaleCode) => void>();
let current: LocaleCode = DEFAULT_LOCALE;

const LATIN = /[A-Za-z\u00c0-\u024f]/;
const RIGHT_TO_LEFT = /[\u0590-\u08ff]/;

/** Names that are set apart already, each by itself. Around them a list goes in the order of its sentence. */
const SET_APART = /\u2068(?:[^\u2068\u2069]|\u2068[^\u2069]*\u2069)*\u2069/g;

const joinPlainly = (before: string, value: string, after: string): string =>
  before + value + after;

function fill(locale: LocaleCode, sentence: string, parameters: TextParameters): string {
  const foreign = isRtlLocale(locale) ? LATIN : RIGHT_TO_LEFT;
  const join = locale === 'zh' ? joinChinese : joinPlainly;
  return Object.entries(parameters).reduce((filled, [name, value]) => {
    if (value === null || value === undefined) return filled;
    const text = String(value);
    const put = foreign.test(text.replace(SET_APART, '')) ? isolated(text) : text;
    return [`{{${name}}}`, `%{${name}}`].reduce(
      (all, place) => all.split(place).reduce((before, after) => join(before, put, after)),
      filled,
    );
  }, sentence);
}

/** Some signs stand after a blank and never begin a line. French has more of them. */
export function setSigns(locale: string, text: string): string {
  const set = text.replace(/ (?=…|%(?!{))/g, '\u00a0');
  return locale === 'fr' ? set.replace(/ (?=[:;!?»])|(?<=«) /g, '\u00a0') : set;
}

/** Looks a key up in one language, then in English, then takes the caller's text, then the key. */
export function textIn(locale: LocaleCode, key: string, parameters: TextParameters = {}): string {
  const row = known.get(key);
  const language = row?.[locale] ? locale : DEFAULT_LOCALE;
  const entry = row?.[language] || parameters.default || parameters.defaultValue || key;
  if (typeof entry === 'function') return entry(parameters);
  const text =
    typeof entry === 'object' ? pluralText(language, entry, Number(parameters.count)) : entry;
  return fill(language, setSigns(language, String(text)), parameters);
}

/** For keys that are worked out at run time. Where the key is known, use the feature's own texts. */
export const t = (key: string, parameters?: TextParameters): string =>
  textIn(current, key, parameters);

export function defineTexts<K extends string>(rows: Record<K, TextRow>): Texts<K> {
  for (const [key, row] of Object.entries<TextRow>(rows)) known.set(key, row);
  return { rows, t };
}

export const getCurrentLocale = (): LocaleCode => current;

/**
 * Takes any tag: one that the app does not speak shows English. The listeners hear of a language that
 * was current already, too: the layout may not have followed it yet.
 */
export function setLocale(tag: string): void {
  current = spokenLocale(tag) ?? DEFAULT_LOCALE;
  showPageLanguage(current, isRtlLocale(current));
  [...listeners].forEach((listener) => listener(current));
}

/** What `write` says in another language than the app's. It writes at once, and waits for nothing. */
export function writtenIn(tag: string | undefined, write: () => string): string {
  const before = current;
  current = spokenLocale(tag) ?? current;
  try {
    return write();
  } finally {
    current = before;
  }
}

export function onLocaleChange(listener: (locale: LocaleCode) => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}
