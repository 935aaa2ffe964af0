import { DEFAULT_CURRENCY } from '@/core/texts/currencies';
import type {
  ExpenseAmount,
  ExpenseCategory,
  ExpenseFields,
  TripExpense,
} from '@/records/tripExpense';
import { decimalsOf, readTypedAmount } from '@/sentences/readTypedAmount';

import { knownCategory } from './expenseCategories';

export const LONGEST_DESCRIPTION = 255;

/** An expense while it is written. */
export interface ExpenseFormValues {
  /** Tells this form from those that are opened after it. */
  opened: number;
  /** Of the expense that is corrected. */
  id?: TripExpense['id'];
  category: ExpenseCategory;
  /** As typed. */
  amount: string;
  currency: string;
  description: string;
}

let opened = 0;

export const newExpenseForm = (currency: string | null): ExpenseFormValues => ({
  opened: ++opened,
  category: 'food',
  amount: '',
  currency: currency || DEFAULT_CURRENCY,
  description: '',
});

/** To the coin: "12.345" would be read as thousands. */
function typedAmount(amount: ExpenseAmount, currency: string): string {
  const value = parseFloat(String(amount));
  return Number.isFinite(value) ? String(Number(value.toFixed(decimalsOf(currency)))) : '';
}

export const formOfExpense = (
  { id, category, amount, currency, description }: TripExpense,
  displayCurrency: string | null,
): ExpenseFormValues => ({
  ...newExpenseForm(currency || displayCurrency),
  id,
  category: knownCategory(category),
  amount: typedAmount(amount, currency ?? ''),
  description: description ?? '',
});

/** What is sent of a form, or null while its amount or its currency is missing. */
export function fieldsOfForm(form: ExpenseFormValues): ExpenseFields | null {
  const { category, description } = form;
  const currency = form.currency.trim().toUpperCase();
  const amount = readTypedAmount(form.amount, currency);
  return amount === null || !currency ? null : { category, amount, currency, description };
}
