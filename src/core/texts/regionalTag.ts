import { deviceLocale } from '@/platform/language/locale';

import { type LocaleCode, spokenLocale } from './locales';

/** Without what some phones add to it, such as "-u-mu-celsius". */
const REGIONAL = /^[a-z]{2,3}(?:-[a-z]{4})?-(?:[a-z]{2}|\d{3})\b/i;

const tags = new Map<LocaleCode, string>();

function findTag(locale: LocaleCode): string {
  try {
    const own = deviceLocale.languages().find((tag) => spokenLocale(tag) === locale);
    return REGIONAL.exec(own?.replaceAll('_', '-') ?? '')?.[0] ?? locale;
  } catch {
    return locale;
  }
}

/**
 * The app's language as it is written where the phone is at home, "es-MX": there 1.500 is one and a
 * half. A language that the phone doesn't speak stays as it is.
 */
export function regionalTag(locale: LocaleCode): string {
  const tag = tags.get(locale) ?? findTag(locale);
  tags.set(locale, tag);
  return tag;
}
