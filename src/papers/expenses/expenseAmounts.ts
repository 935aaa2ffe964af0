import {
  type ExpenseAmount,
  type ExpenseSummaryBlock,
  TRIP_EXPENSE_CATEGORIES,
  type TripExpense,
} from '@/records/tripExpense';

/** "EUR 12.50", "JPY 1500", and nothing for what is no number. */
export function formatExpenseAmount(value: ExpenseAmount, currency?: string | null): string {
  const text = String(value ?? '').trim();
  const amount = Number(text);
  if (!text || !Number.isFinite(amount)) return '';
  const written = Number.isInteger(amount) ? String(amount) : amount.toFixed(2);
  return currency ? `${currency} ${written}` : written;
}

/** What counts in the sum, and what was paid where that was another currency. */
export function expenseDisplayAmount(expense: TripExpense): {
  primary: string;
  original: string | null;
} {
  const { amount, currency, converted_amount, converted_currency } = expense;
  const paid = formatExpenseAmount(amount, currency);
  if (converted_amount == null || !converted_currency || converted_currency === currency)
    return { primary: paid, original: null };
  return { primary: formatExpenseAmount(converted_amount, converted_currency), original: paid };
}

/** One that holds amounts paid in other currencies. */
export const isConvertedSummaryBlock = (block: ExpenseSummaryBlock): boolean =>
  !!block.converted && !!block.source_currencies?.some((source) => source !== block.currency);

/** Those that the app doesn't know come last. */
export function orderedCategoryRows(
  sums: ExpenseSummaryBlock['by_category'],
): [category: string, amount: ExpenseAmount][] {
  const known: readonly string[] = TRIP_EXPENSE_CATEGORIES;
  const all = Object.entries(sums ?? {});
  return [
    ...known.flatMap((category) =>
      all.filter(([name, amount]) => name === category && amount != null),
    ),
    ...all.filter(([name]) => !known.includes(name)),
  ];
}
