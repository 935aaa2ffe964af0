import { type DateFields, dateFormat } from '@/core/texts/format';
import { clock } from '@/platform/clock/clock';

import { parseLocalDate, toLocalDateString } from '../facts/tripDates';

const LOCALE_TAGS: Record<string, string> = {
  en: 'en-US',
  zh: 'zh-Hans-CN',
  es: 'es-ES',
  ja: 'ja-JP',
  ko: 'ko-KR',
  fr: 'fr-FR',
  de: 'de-DE',
  it: 'it-IT',
  pt: 'pt-BR',
  ru: 'ru-RU',
  ar: 'ar',
};

/** The locale tag with which dates are written in one of the app's languages. */
export const getLocaleForDateFormatting = (code: string | null | undefined): string =>
  (code && Object.hasOwn(LOCALE_TAGS, code) && LOCALE_TAGS[code]) || 'en-US';

/** Where months are numbers anyway, a narrow place takes the digits alone: "12. 9." for "12월 9일". */
export const narrowMonth = (code: string) =>
  ['zh', 'ja', 'ko'].includes(code) ? 'numeric' : 'short';

let localizes: boolean | undefined;

/** Some phones write every date in English: their callers fall back to texts of their own. */
export function intlLocalizes(): boolean {
  if (localizes !== undefined) return localizes;
  try {
    const month = new Date(2021, 0, 15).toLocaleDateString('zh-Hans-CN', { month: 'long' });
    localizes = /[\u4e00-\u9fff]/.test(month);
  } catch {
    localizes = false;
  }
  return localizes;
}

/** The local day of a date as `dateFormat` takes it. */
export const utcDay = (date: Date): number =>
  new Date(0).setUTCFullYear(date.getFullYear(), date.getMonth(), date.getDate());

/**
 * A date for people, such as "May 1". `locale` is a locale tag, or a function that answers the
 * app's language (`getCurrentLocale`).
 */
export function formatDate(
  value: Date | string | null | undefined,
  options: DateFields = {},
  locale?: string | (() => string),
): string {
  const date = typeof value === 'string' ? parseLocalDate(value) : value;
  if (!date || Number.isNaN(date.getTime())) return '';
  if (!intlLocalizes()) return toLocalDateString(date);
  const otherYear = date.getFullYear() !== clock.today().getFullYear();
  return dateFormat(typeof locale === 'function' ? getLocaleForDateFormatting(locale()) : locale, {
    month: 'short',
    day: 'numeric',
    ...(otherYear && { year: 'numeric' }),
    ...options,
  }).format(utcDay(date));
}
