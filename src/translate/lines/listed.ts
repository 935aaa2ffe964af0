import { spokenLocale } from '@/core/texts/locales';

const COMMAS: Partial<Record<string, string>> = { zh: '、', ja: '、', ar: '، ' };

/** Names one after another, with the comma of their language. */
export const listed = (names: readonly string[], language: string): string =>
  names.join(COMMAS[spokenLocale(language) ?? ''] ?? ', ');
