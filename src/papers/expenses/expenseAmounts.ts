import { formatPaid } from '@/core/texts/format';
import type { LocaleCode } from '@/core/texts/locales';
import {
  type ExpenseAmount,
  type ExpenseSummaryBlock,
  TRIP_EXPENSE_CATEGORIES,
  type TripExpense,
  type TripExpenses,
} from '@/records/tripExpense';

/** "EUR 12.50", "JPY 1500", and nothing for what is no number. */
export function formatExpenseAmount(
  locale: LocaleCode,
  value: ExpenseAmount,
  currency?: string | null,
): string {
  const text = String(value ?? '').trim();
  const amount = Number(text);
  if (!text || !Number.isFinite(amount)) return '';
  return formatPaid(locale, amount, currency ?? '', Number.isInteger(amount) ? 0 : 2).trim();
}

/** What counts in the sum, and what was paid where that was another currency. */
export function expenseDisplayAmount(
  locale: LocaleCode,
  expense: TripExpense,
): { primary: string; original: string | null } {
  const { amount, currency, converted_amount, converted_currency } = expense;
  const paid = formatExpenseAmount(locale, amount, currency);
  if (converted_amount == null || !converted_currency || converted_currency === currency)
    return { primary: paid, original: null };
  const counted = formatExpenseAmount(locale, converted_amount, converted_currency);
  return { primary: counted, original: paid };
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

/** What is left of a trip's expenses and sums without one. The backend's own sums come afterwards. */
export function withoutExpense(
  { expenses, summary, traveler_count }: Omit<TripExpenses, 'display_currency'>,
  id: TripExpense['id'],
): Pick<TripExpenses, 'expenses' | 'summary'> {
  const gone = expenses.find((one) => one.id === id);
  const left = expenses.filter((one) => one !== gone);
  if (gone?.status !== 'completed') return { expenses: left, summary };
  const isConverted = gone.converted_amount != null && !!gone.converted_currency;
  const currency = isConverted ? gone.converted_currency : gone.currency;
  const counted = Number(isConverted ? gone.converted_amount : gone.amount) || 0;
  const less = (sum: ExpenseAmount) => Math.max(0, Math.round((Number(sum) - counted) * 100) / 100);
  return {
    expenses: left,
    summary: summary.flatMap((block) => {
      if (block.currency !== currency) return [block];
      const total = less(block.total);
      const { [gone.category]: ofCategory, ...others } = block.by_category ?? {};
      const rest = less(ofCategory);
      const by_category = rest ? { ...others, [gone.category]: rest } : others;
      return total ? [{ ...block, by_category, total, per_person: total / traveler_count }] : [];
    }),
  };
}
