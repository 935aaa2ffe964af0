import { formatMoney } from '@/core/texts/format';
import type { LocaleCode } from '@/core/texts/locales';
import type { CostEstimate, CostRange } from '@/records/tripReports';
import { perPersonRange } from '@/trips/facts/perPersonRange';

export const totalRange = (cost: CostEstimate): CostRange => ({
  low: cost.total_low ?? cost.total_cost_low,
  high: cost.total_high ?? cost.total_cost_high,
});

/** "€420 – €560", "€30" where both ends read alike, or nothing where one is missing. */
export function formatRange(
  locale: LocaleCode,
  range: CostRange | null | undefined,
  currency: string | null | undefined,
): string | null {
  const ends = [range?.low, range?.high];
  if (!ends.every((amount) => typeof amount === 'number')) return null;
  const texts = ends.map((amount) => formatMoney(locale, amount, currency ?? '').trim());
  return [...new Set(texts)].join(' – ');
}

export const formatPerPerson = (locale: LocaleCode, cost: CostEstimate): string | null =>
  formatRange(locale, perPersonRange(cost), cost.currency);
