import type { LocaleCode } from '@/core/texts/locales';

const USUAL = ['given_name', 'family_name'] as const;
const FAMILY_FIRST = ['family_name', 'given_name'] as const;

/** In which order a language asks for a name, and says it. */
export const nameOrder = (locale: LocaleCode) =>
  ['ja', 'zh', 'ko'].includes(locale) ? FAMILY_FIRST : USUAL;
