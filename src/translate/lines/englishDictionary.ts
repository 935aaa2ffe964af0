/*
 * Loads the bundled word lists from English on demand. A language code is cut to its base, looked
 * up in `FILES`, and the file is imported and parsed into a map from an English word to its
 * translations. The promise of each load stays in `loaded`, so a file is read once per run. A
 * failed load is kept as well: it warns once and then stays undefined.
 */
import type { Dictionary } from '@/assistant/words/glossary';
import { extractLanguageCode } from '@/core/texts/locales';

/** Languages for which the models lack words. Each file is one text: a line a word, tabs between. */
const FILES: Record<string, () => Promise<{ default: unknown }>> = {
  af: () => import('./dictionaries/en_af.json'),
  be: () => import('./dictionaries/en_be.json'),
  bg: () => import('./dictionaries/en_bg.json'),
  ca: () => import('./dictionaries/en_ca.json'),
  cs: () => import('./dictionaries/en_cs.json'),
  el: () => import('./dictionaries/en_el.json'),
  et: () => import('./dictionaries/en_et.json'),
  fa: () => import('./dictionaries/en_fa.json'),
  fi: () => import('./dictionaries/en_fi.json'),
  gl: () => import('./dictionaries/en_gl.json'),
  hr: () => import('./dictionaries/en_hr.json'),
  hu: () => import('./dictionaries/en_hu.json'),
  is: () => import('./dictionaries/en_is.json'),
  lt: () => import('./dictionaries/en_lt.json'),
  lv: () => import('./dictionaries/en_lv.json'),
  ms: () => import('./dictionaries/en_ms.json'),
  sk: () => import('./dictionaries/en_sk.json'),
  sl: () => import('./dictionaries/en_sl.json'),
  sv: () => import('./dictionaries/en_sv.json'),
  sw: () => import('./dictionaries/en_sw.json'),
  ta: () => import('./dictionaries/en_ta.json'),
  te: () => import('./dictionaries/en_te.json'),
  ur: () => import('./dictionaries/en_ur.json'),
  xh: () => import('./dictionaries/en_xh.json'),
  zu: () => import('./dictionaries/en_zu.json'),
};
export const BUNDLED_DICTIONARY_LANGUAGES = Object.keys(FILES);

/**
 * Looks at own keys only, so an inherited name such as "toString" doesn't pass for a language.
 */
export const hasBundledDictionary = (code: string): boolean =>
  Object.hasOwn(FILES, extractLanguageCode(code));

export function parseBundledDictionary(content: unknown): Dictionary {
  if (typeof content !== 'string')
    throw new TypeError(`a bundled dictionary must be one JSON string, got ${typeof content}`);
  // "sofa\tCouch\t\tDiwan" becomes sofa → [Couch, Diwan]. A line without a word or without a
  // translation is dropped, such as the empty one after a last line break. Of two lines for one
  // word the later wins.
  const lines = content.split('\n').map((line) => line.split('\t'));
  return new Map(
    lines
      .map(([word, ...translations]) => [word, translations.filter(Boolean)] as const)
      .filter(([word, translations]) => word && translations.length),
  );
}

/**
 * Never rejects: a failed import and a wrong format both end as undefined, so a translation goes
 * on without hints.
 */
async function load(code: string): Promise<Dictionary | undefined> {
  try {
    return parseBundledDictionary((await FILES[code]()).default);
  } catch (error) {
    console.warn(`[Translation] en_${code}.json is unreadable:`, (error as Error).message);
    return undefined;
  }
}

const loaded = new Map<string, Promise<Dictionary | undefined>>();

/** From English, for the words that a model may lack. Without one a translation has no hints. */
export async function englishDictionaryFor(code: string): Promise<Dictionary | undefined> {
  const base = extractLanguageCode(code);
  if (!hasBundledDictionary(base)) return undefined;
  // The promise is stored before anything is awaited, so two lines that ask at the same time share
  // one import.
  const dictionary = loaded.get(base) ?? load(base);
  loaded.set(base, dictionary);
  return dictionary;
}
