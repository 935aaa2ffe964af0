import { formatMoney } from '@/core/texts/format';
import type { LocaleCode } from '@/core/texts/locales';

const SIGNS: Partial<Record<string, string>> = { USD: '$', EUR: '€', GBP: '£', JPY: '¥' };

/** "$1234" or "1234 CHF" in English, as short as a chart needs it. Elsewhere as in every list. */
export function formatChartPrice(locale: LocaleCode, price: number, currency: string): string {
  if (locale !== 'en') return formatMoney(locale, price, currency);
  const amount = Math.round(price);
  const sign = SIGNS[currency];
  return sign ? `${sign}${amount}` : `${amount}\u00a0${currency}`;
}
