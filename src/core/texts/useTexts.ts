import { useSyncExternalStore } from 'react';

import type { LocaleCode } from './locales';
import { getCurrentLocale, onLocaleChange, textIn, type TextParameters, type Texts } from './texts';

export const useLocale = (): LocaleCode => useSyncExternalStore(onLocaleChange, getCurrentLocale);

type KeyOf<T> = T extends Texts<infer K> ? K : never;

/**
 * The texts of a feature for a view, drawn again when the language changes. Takes several tables:
 * `useTexts(dayTexts, commonTexts)`.
 */
export function useTexts<T extends { rows: object }[]>(..._tables: T) {
  const locale = useLocale();
  return (key: KeyOf<T[number]>, parameters?: TextParameters): string =>
    textIn(locale, key, parameters);
}

/** The same in another language than the app's, for somebody who reads along. */
export const textsIn =
  <T extends { rows: object }[]>(locale: LocaleCode, ..._tables: T) =>
  (key: KeyOf<T[number]>, parameters?: TextParameters): string =>
    textIn(locale, key, parameters);
