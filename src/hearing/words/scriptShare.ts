import { scriptForLanguage } from '@/core/languages/languageCatalog';
import { speechAppLanguage } from '../engines/speechEngines';

const HAN = '\\u3400-\\u4dbf\\u4e00-\\u9fff\\uf900-\\ufaff\\u{20000}-\\u{2fa1f}';
const LATIN = 'A-Za-z\\u00c0-\\u024f\\u1e00-\\u1eff';

/** The letters of each script. */
const LETTERS: Record<string, string | undefined> = {
  latin: LATIN,
  chinese: HAN,
  japanese: `${HAN}\\u3040-\\u30ff\\u31f0-\\u31ff\\uff66-\\uff9f`,
  korean: `${HAN}\\u1100-\\u11ff\\u3130-\\u318f\\uac00-\\ud7af`,
  devanagari: '\\u0900-\\u097f\\ua8e0-\\ua8ff',
  cyrillic: '\\u0400-\\u052f',
  arabic: '\\u0600-\\u06ff\\u0750-\\u077f\\u08a0-\\u08ff\\ufb50-\\ufdff\\ufe70-\\ufeff',
  thai: '\\u0e00-\\u0e7f',
  greek: '\\u0370-\\u03ff\\u1f00-\\u1fff',
  tamil: '\\u0b80-\\u0bff',
  telugu: '\\u0c00-\\u0c7f',
  kannada: '\\u0c80-\\u0cff',
};

const countOf = (text: string, letters: string) =>
  text.match(new RegExp(`[${letters}]`, 'gu'))?.length ?? 0;

export function speechScript(tag: string): string | undefined {
  const language = speechAppLanguage(tag);
  return language ? scriptForLanguage(language) : undefined;
}

/**
 * How much of a text is written in the script of its language, from 0 to 1. Latin words amid
 * another script don't count against it. Without letters, or a known script, there is no answer.
 */
export function expectedScriptShare(text: string, tag: string): number | null {
  const script = speechScript(tag);
  const row = script && LETTERS[script];
  const letters = (text.match(/\p{L}/gu) ?? []).join('');
  if (!row || !letters) return null;
  // Serbian is written in both.
  const expected = countOf(letters, speechAppLanguage(tag) === 'sr' ? row + LATIN : row);
  const all = Array.from(letters).length;
  if (script === 'latin') return expected / all;
  const other = countOf(letters, `^${row}${LATIN}`);
  return expected && expected / (expected + other);
}
