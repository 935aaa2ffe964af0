import { DEFAULT_LOCALE, isLocaleSupported, type LocaleCode } from '@/core/texts/locales';

// Not from `Intl`, which on some phones writes every month in English.
const names: Record<LocaleCode, string> = {
  en: 'January February March April May June July August September October November December',
  zh: '1月 2月 3月 4月 5月 6月 7月 8月 9月 10月 11月 12月',
  es: 'enero febrero marzo abril mayo junio julio agosto septiembre octubre noviembre diciembre',
  fr: 'janvier février mars avril mai juin juillet août septembre octobre novembre décembre',
  ja: '1月 2月 3月 4月 5月 6月 7月 8月 9月 10月 11月 12月',
  de: 'Januar Februar März April Mai Juni Juli August September Oktober November Dezember',
  ko: '1월 2월 3월 4월 5월 6월 7월 8월 9월 10월 11월 12월',
  ar: 'يناير فبراير مارس أبريل مايو يونيو يوليو أغسطس سبتمبر أكتوبر نوفمبر ديسمبر',
};

/** The full name of a month from 1 to 12, which stored trips also hold as a text. Else nothing. */
export function monthName(month: unknown, locale: string = DEFAULT_LOCALE): string {
  const language = isLocaleSupported(locale) ? locale : DEFAULT_LOCALE;
  const given = typeof month === 'number' || typeof month === 'string';
  return (given && names[language].split(' ')[Number(month) - 1]) || '';
}
