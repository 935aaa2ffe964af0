import { decimalsOf } from '../../../src/wording/readTypedAmount';
import { moneyFormat } from '../words/moneyFormat';
import rates from './exchangeRates.json';
import otherRates from './otherRates.json';

type KnownCurrency = keyof typeof rates;
/** Budgets are named in more currencies than prices are shown in. */
export type AnyCurrency = KnownCurrency | keyof typeof otherRates;

const allRates: Record<AnyCurrency, number> = { ...rates, ...otherRates };

/** Dollars, where nobody here knows what the wanted one is worth. */
export const currencyFor = (wanted: string | null | undefined): KnownCurrency =>
  wanted && wanted in rates ? (wanted as KnownCurrency) : 'USD';

export const inCurrency = (dollars: number, currency: AnyCurrency): number =>
  dollars * allRates[currency];

export const inDollars = (sum: number, currency: AnyCurrency): number => sum / allRates[currency];

export const toCoin = (amount: number, currency: string): number =>
  Number(amount.toFixed(decimalsOf(currency)));

/** "≈ 16 €": a guess keeps no more than two figures. */
export function roughPrice(
  dollars: number,
  wanted: string | null | undefined,
  language = 'en',
): string {
  const currency = currencyFor(wanted);
  const amount = Number(inCurrency(dollars, currency).toPrecision(2));
  return `≈ ${moneyFormat(currency, language).format(amount)}`;
}
