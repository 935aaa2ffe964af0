import type { LocaleCode } from '@/core/texts/locales';
import { getCurrentLocale } from '@/core/texts/texts';

import { getLanguageByCode } from './languageCatalog';
import table from './languageNames.json';

/** Written down, since Android's JavaScript engine has no `Intl.DisplayNames`. English names stand in the catalogue. */
const names: Record<string, Record<Exclude<LocaleCode, 'en'>, string> | undefined> = table;

/** A language of the catalogue as the traveller calls it: "Portugiesisch (Brasilien)" for "pt-BR". */
export function languageName(code: string): string {
  const locale = getCurrentLocale();
  return (locale !== 'en' && names[code]?.[locale]) || (getLanguageByCode(code)?.name ?? code);
}
