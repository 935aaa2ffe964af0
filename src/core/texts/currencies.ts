import names from './currencyNames.json';
import type { LocaleCode } from './locales';

type CurrencyCode = keyof typeof names;

export const DEFAULT_CURRENCY = 'USD';
/** The ones that travellers ask for most come first. */
export const SUPPORTED_CURRENCY_CODES = Object.keys(names) as CurrencyCode[];

const codeOf = (currency: string | null | undefined) => currency?.trim().toUpperCase() ?? '';

export const isSupportedCurrency = (currency: string | null | undefined): boolean =>
  Object.hasOwn(names, codeOf(currency));

/** For a picker. A current one that is not among them comes first. */
export function currencyOptions(locale: LocaleCode, current?: string | null) {
  const options = SUPPORTED_CURRENCY_CODES.map((code) => ({
    value: code,
    label: `${names[code][locale]} (${code})`,
  }));
  const code = codeOf(current);
  return !code || isSupportedCurrency(code) ? options : [{ value: code, label: code }, ...options];
}
