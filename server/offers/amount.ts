import { currencyFor, inCurrency, toCoin } from '../planner/guide/money';

/** A price as it is asked for: in the traveller's money, and to its smallest coin. */
export function amountIn(dollars: number, wanted: string | null | undefined) {
  const currency = currencyFor(wanted);
  return { total: toCoin(inCurrency(dollars, currency), currency), currency };
}
