import { DEFAULT_LOCALE, LOCALE_CODES, type LocaleCode } from '../texts/locales';
import { deviceLocale } from '@/platform/locale';

/** The first of the phone's languages that the app speaks. */
export function systemLocale(): LocaleCode {
  try {
    const spoken = deviceLocale.languages().map((tag) => tag.split(/[-_]/)[0].toLowerCase());
    const known = spoken.find((code): code is LocaleCode => LOCALE_CODES.includes(code as never));
    return known ?? DEFAULT_LOCALE;
  } catch {
    return DEFAULT_LOCALE;
  }
}
