import { DEFAULT_CURRENCY } from '@/core/texts/currencies';
import { randomUUID } from '@/platform/storage/uuid';
import type {
  ExpenseAmount,
  ExpenseCategory,
  ExpenseFields,
  TripExpense,
} from '@/records/tripExpense';
import { localToday } from '@/trips/facts/tripDates';
import { decimalsOf, readTypedAmount } from '@/wording/readTypedAmount';

import { knownCategory } from './expenseCategories';

export const LONGEST_DESCRIPTION = 255;

/** What a traveller writes of an expense. */
export interface Written {
  category: ExpenseCategory;
  /** As typed. */
  amount: string;
  currency: string;
  description: string;
}

/** An expense while it is written. */
export interface ExpenseFormValues extends Written {
  /** Of the expense that comes of it, which counts once, however often it is sent. */
  key: string;
  /** The day on which it was said or typed. */
  date: string;
  /** Of the expense that is corrected. */
  id?: TripExpense['id'];
  /** Money was named that only the traveller can tell apart: no currency is filled in. */
  asksCurrency?: boolean;
  /** What it began with, of an expense that is corrected. */
  before?: Written;
  /** It stands in the list already, and stays there when the form is left. */
  waits?: boolean;
}

export const newExpenseForm = (currency: string | null): ExpenseFormValues => ({
  key: randomUUID(),
  date: localToday(),
  category: 'food',
  amount: '',
  currency: currency || DEFAULT_CURRENCY,
  description: '',
});

/**
 * With what was said of an expense. Where no money was named, the currency stays open until the
 * traveller's own is known; an empty one is for the traveller to choose.
 */
export const begunForm = (said: Partial<Written>): ExpenseFormValues => ({
  ...newExpenseForm(null),
  ...said,
  amount: said.amount ?? '',
  currency: said.currency ?? '',
  asksCurrency: said.currency === '',
});

/** To the coin: "12.345" would be read as thousands. */
function typedAmount(amount: ExpenseAmount, currency: string): string {
  const value = parseFloat(String(amount));
  return Number.isFinite(value) ? String(Number(value.toFixed(decimalsOf(currency)))) : '';
}

function writtenOf(expense: TripExpense, displayCurrency: string | null): Written {
  const { category, amount, currency, description } = expense;
  return {
    category: knownCategory(category),
    amount: typedAmount(amount, currency ?? ''),
    currency: currency || displayCurrency || DEFAULT_CURRENCY,
    description: description ?? '',
  };
}

/** What a form corrects, and how that was. */
export const correcting = (expense: TripExpense, displayCurrency: string | null) => ({
  id: expense.id,
  before: writtenOf(expense, displayCurrency),
});

export const formOfExpense = (
  expense: TripExpense,
  displayCurrency: string | null,
): ExpenseFormValues => ({
  ...newExpenseForm(displayCurrency),
  ...writtenOf(expense, displayCurrency),
  ...correcting(expense, displayCurrency),
});

/** Only what was changed in the form, laid over what the expense has become on another phone. */
export function laidOver(latest: TripExpense, form: ExpenseFormValues): ExpenseFormValues {
  const { before } = form;
  if (!before) return form;
  const now = writtenOf(latest, before.currency);
  // A number means nothing without its currency.
  const isSamePrice = form.amount === before.amount && form.currency === before.currency;
  const { amount, currency } = isSamePrice ? now : form;
  const written: Written = {
    amount,
    currency,
    category: (form.category === before.category ? now : form).category,
    description: (form.description === before.description ? now : form).description,
  };
  return { ...form, ...written };
}

/** What a form says, with an amount that is null while it can't be read. */
function readForm({ category, amount, currency: typed, description }: Written) {
  const currency = typed.trim().toUpperCase();
  return { category, amount: readTypedAmount(amount, currency), currency, description };
}

/** What is sent of a form, or null while its amount or its currency is missing. */
export function fieldsOfForm(form: ExpenseFormValues): ExpenseFields | null {
  const { amount, ...others } = readForm(form);
  return amount === null || !others.currency ? null : { amount, ...others };
}

/** As the list shows it until the backend has it. */
export const shownWaiting = (form: ExpenseFormValues): TripExpense => ({
  ...readForm(form),
  id: form.key,
  status: 'completed',
});
