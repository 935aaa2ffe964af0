import { getCurrentLocale } from '@/core/texts/texts';
import table from './languages.json';

export type LanguageRegion = (typeof REGION_ORDER)[number];
export type AssistantModel = 'nuvi' | 'dessa';

/** A language that the app knows, and what the phone can do in it without a network. */
export interface LanguageEntry {
  /** "pt", "pt-BR". Compared as it stands, capitals included. */
  code: string;
  name: string;
  nativeName: string;
  flag: string;
  region: LanguageRegion;
  /** How it is called when it is heard or spoken: "tl" is "fil-PH". */
  speechCode: string;
  popular?: true;
  rtl?: true;
  /** The assistant's models that serve it. */
  models: AssistantModel[];
  /** How well the app's own models hear it: "omni" by the model of many languages. */
  voice: 'whisper' | 'omni' | 'rough';
  script: string;
  /** The names under which a photo reader knows it. */
  readAs: string[];
}

/** In the order in which pickers show them. */
export const REGION_ORDER = [
  ...(['East Asia', 'Southeast Asia', 'South Asia', 'Europe'] as const),
  ...(['Americas', 'Middle East', 'Africa', 'Oceania'] as const),
];

export const LANGUAGE_CATALOG = table as readonly LanguageEntry[];

const byCode = new Map(LANGUAGE_CATALOG.map((entry) => [entry.code, entry]));

export const getLanguageByCode = (code: string) => byCode.get(code);

/** "en" of "en-GB". */
export const baseOf = (code: string) => code.split('-')[0];

/** Scripts that no photo reader of the app knows. */
const UNREAD = new Set([
  ...['hebrew', 'bengali', 'gujarati', 'gurmukhi', 'malayalam'],
  ...['sinhala', 'khmer', 'burmese', 'ethiopic'],
]);
const isServed = ({ models, script }: LanguageEntry) =>
  models.includes('nuvi') && !UNREAD.has(script);

/** The languages that a traveller can choose: the larger assistant and a photo reader know them. */
export const TRANSLATION_LANGUAGES = LANGUAGE_CATALOG.filter((entry) => {
  const base = byCode.get(baseOf(entry.code));
  return isServed(entry) && !!base && isServed(base);
});

const offered = new Set(TRANSLATION_LANGUAGES.map(({ code }) => code));

export const isLanguageSupported = (code: string) => offered.has(code);

/** Languages, with those of several countries counted once. */
export const SUPPORTED_LANGUAGE_COUNT = new Set([...offered].map(baseOf)).size;

export const scriptForLanguage = (code: string) => byCode.get(code)?.script;

export const getSpeechCode = (code: string) => byCode.get(code)?.speechCode ?? code;

export const getPopularLanguages = () => TRANSLATION_LANGUAGES.filter(({ popular }) => popular);

export function getLanguagesByRegion(): Map<LanguageRegion, LanguageEntry[]> {
  const regions = REGION_ORDER.map(
    (region) => [region, TRANSLATION_LANGUAGES.filter((entry) => entry.region === region)] as const,
  );
  return new Map(regions.filter(([, languages]) => languages.length > 0));
}

export function searchLanguages(query = ''): readonly LanguageEntry[] {
  const wanted = query.trim().toLowerCase();
  if (!wanted) return TRANSLATION_LANGUAGES;
  return TRANSLATION_LANGUAGES.filter(
    ({ code, name, nativeName }) =>
      name.toLowerCase().includes(wanted) ||
      nativeName.toLowerCase().includes(wanted) ||
      code.toLowerCase() === wanted,
  );
}

/** Also for tags that come from elsewhere: "ar_EG", and "iw", the old name of Hebrew. */
export function isRtlLanguage(tag?: string | null): boolean {
  const language = (tag ?? '').trim().toLowerCase().split(/[-_]/)[0];
  return !!byCode.get(language === 'iw' ? 'he' : language)?.rtl;
}

export const getTextDirection = (tag?: string | null) => (isRtlLanguage(tag) ? 'rtl' : 'ltr');

interface Otherwise {
  appLanguage?: string;
  avoid?: string;
}

/** The language, or the nearest to the traveller's own that the app offers. */
export function supportedLanguageOr(language: string, { appLanguage, avoid }: Otherwise = {}) {
  if (isLanguageSupported(language)) return language;
  const own = appLanguage?.trim() ?? '';
  const popular = getPopularLanguages().map(({ code }) => code);
  const found = [own, baseOf(own), 'en', ...popular].find(
    (code) => code !== avoid && isLanguageSupported(code),
  );
  return found ?? 'en';
}

/** "Japanese" for who reads English, "日本語" for everybody else. */
export function languageLabel(code?: string | null): string {
  const entry = code ? byCode.get(code) : undefined;
  if (!entry) return code ?? '';
  return getCurrentLocale() === 'en' ? entry.name : entry.nativeName;
}
