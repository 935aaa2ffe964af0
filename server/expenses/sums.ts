import type { ExpenseSummaryBlock } from '../../src/records/tripExpense';
import rates from '../planner/guide/exchangeRates.json';
import { toCoin } from '../planner/guide/money';

interface Paid {
  category: string;
  amount: number;
  currency: string;
}

const worth: Record<string, number> = rates;

/** What was paid as money of another currency. It stays as it is where nobody knows its rate. */
export function converted({ amount, currency }: Omit<Paid, 'category'>, wanted: string) {
  const [from, to] = [worth[currency], worth[wanted]];
  if (currency === wanted || !from || !to) return { amount, currency };
  return { amount: toCoin((amount / from) * to, wanted), currency: wanted };
}

/** Adds up what the rows show, so that the sums agree with them to the coin. */
export function summaryOf(
  all: readonly Paid[],
  wanted: string,
  travelers: number,
): ExpenseSummaryBlock[] {
  const currencies = new Set(all.map((paid) => converted(paid, wanted).currency));
  return [...currencies].map((currency) => {
    const some = all.filter((paid) => converted(paid, wanted).currency === currency);
    const by_category: Record<string, number> = {};
    for (const paid of some) {
      const { amount } = converted(paid, wanted);
      by_category[paid.category] = toCoin((by_category[paid.category] ?? 0) + amount, currency);
    }
    const total = Object.values(by_category).reduce((sum, amount) => sum + amount, 0);
    const source_currencies = [...new Set(some.map((paid) => paid.currency))];
    return {
      currency,
      converted: source_currencies.some((source) => source !== currency),
      source_currencies,
      by_category,
      total: toCoin(total, currency),
      per_person: toCoin(total / travelers, currency),
    };
  });
}
