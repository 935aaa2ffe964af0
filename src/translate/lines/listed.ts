import { listComma } from '@/core/texts/listComma';
import { spokenLocale } from '@/core/texts/locales';

/** Names one after another, with the comma of their language. */
export const listed = (names: readonly string[], language: string): string =>
  names.join(listComma(spokenLocale(language)));
