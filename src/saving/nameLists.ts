import { isolated } from '@/core/texts/isolated';
import { listComma } from '@/core/texts/listComma';
import { isRtlLocale } from '@/core/texts/locales';
import { spanishAnd } from '@/core/texts/spanishAnd';
import { defineTexts, getCurrentLocale } from '@/core/texts/texts';
import { baseOf } from '@/core/languages/languageCatalog';
import { languageName } from '@/core/languages/languageNames';

/** How languages write several names in a row. */
const listTexts = defineTexts({
  'offlineDownload.list_two': {
    en: '{{first}} and {{second}}',
    zh: '{{first}}和{{second}}',
    es: ({ first, second }) => `${first} ${spanishAnd(second)} ${second}`,
    fr: '{{first}} et {{second}}',
    ja: '{{first}}と{{second}}',
    de: '{{first}} und {{second}}',
    ko: '{{first}} 및 {{second}}',
    ar: '{{first}} و{{second}}',
  },
});

/** Among Arabic words, one with a Latin name would else turn the whole list around. */
export const listItem = (item: string): string =>
  isRtlLocale(getCurrentLocale()) && /^[A-Za-z]/.test(item) ? isolated(item) : item;

/** "A, B, C", where more may follow. */
export const openList = (texts: readonly string[]): string =>
  texts.map(listItem).join(listComma(getCurrentLocale()));

/** "A, B and C". */
export function joinList(texts: readonly string[]): string {
  if (texts.length < 2) return openList(texts);
  const before = texts.slice(0, -1);
  // Arabic says "and" before each.
  const first = getCurrentLocale() === 'ar' ? joinList(before) : openList(before);
  return listTexts.t('offlineDownload.list_two', { first, second: openList(texts.slice(-1)) });
}

/** Without its country: what is saved for a language serves all of them. */
export const plainLanguage = (code: string): string => languageName(baseOf(code));

export const languageList = (codes: readonly string[]): string =>
  joinList(codes.map(plainLanguage));
