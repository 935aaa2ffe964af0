import { DEFAULT_LOCALE, type LocaleCode, spokenLocale } from '../texts/locales';
import { deviceLocale } from '@/platform/language/locale';

/** The first of the phone's languages that the app speaks. */
export function systemLocale(): LocaleCode {
  try {
    return deviceLocale.languages().map(spokenLocale).find(Boolean) ?? DEFAULT_LOCALE;
  } catch {
    return DEFAULT_LOCALE;
  }
}
