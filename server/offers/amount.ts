import { currencyFor, inCurrency, type KnownCurrency } from '../planner/guide/money';

const decimals = new Map<KnownCurrency, number>();

function decimalsOf(currency: KnownCurrency): number {
  const known = decimals.get(currency);
  if (known !== undefined) return known;
  const format = new Intl.NumberFormat('en', { style: 'currency', currency });
  const { maximumFractionDigits: count = 2 } = format.resolvedOptions();
  decimals.set(currency, count);
  return count;
}

/** A price as it is asked for: in the traveller's money, and to its smallest coin. */
export function amountIn(dollars: number, wanted: string | null | undefined) {
  const currency = currencyFor(wanted);
  return { total: Number(inCurrency(dollars, currency).toFixed(decimalsOf(currency))), currency };
}
