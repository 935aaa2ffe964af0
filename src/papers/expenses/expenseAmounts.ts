import { formatPaid } from '@/core/texts/format';
import type { LocaleCode } from '@/core/texts/locales';
import {
  type ExpenseAmount,
  type ExpenseSummaryBlock,
  TRIP_EXPENSE_CATEGORIES,
  type TripExpense,
  type TripExpenses,
} from '@/records/tripExpense';
import { decimalsOf } from '@/wording/readTypedAmount';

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

/** The sums with one expense more, or less. The backend's own come afterwards. */
export function sumsWith(
  { summary, traveler_count }: Pick<TripExpenses, 'summary' | 'traveler_count'>,
  { status, category, ...paid }: TripExpense,
  change: 1 | -1 = 1,
): ExpenseSummaryBlock[] {
  if (status !== 'completed') return summary;
  const isConverted = paid.converted_amount != null && !!paid.converted_currency;
  const currency = (isConverted ? paid.converted_currency : paid.currency) ?? '';
  const counted = change * (Number(isConverted ? paid.converted_amount : paid.amount) || 0);
  const toCoin = (sum: number) => Number(sum.toFixed(decimalsOf(currency)));
  const changed = (sum: ExpenseAmount = 0) => Math.max(0, toCoin(Number(sum) + counted));
  const isNew = !summary.some((block) => block.currency === currency);
  return [...summary, ...(isNew ? [{ currency }] : [])].flatMap((block: ExpenseSummaryBlock) => {
    if (block.currency !== currency) return [block];
    const total = changed(block.total);
    const { [category]: ofCategory, ...others } = block.by_category ?? {};
    const rest = changed(ofCategory);
    const by_category = rest ? { ...others, [category]: rest } : others;
    return total
      ? [{ ...block, by_category, total, per_person: toCoin(total / traveler_count) }]
      : [];
  });
}

/** Before the backend was ever asked. Only it knows among how many the costs are shared. */
export const NO_EXPENSES: TripExpenses = {
  expenses: [],
  summary: [],
  traveler_count: 0,
  display_currency: null,
};

/** The list with one that is new, or that was changed. */
export function withExpense(
  { expenses, ...sums }: Omit<TripExpenses, 'display_currency'>,
  expense: TripExpense,
): Pick<TripExpenses, 'expenses' | 'summary'> {
  const before = expenses.find(({ id }) => id === expense.id);
  const summary = sumsWith(sums, expense);
  return {
    summary: before ? sumsWith({ ...sums, summary }, before, -1) : summary,
    expenses: before
      ? expenses.map((one) => (one === before ? expense : one))
      : [expense, ...expenses],
  };
}
