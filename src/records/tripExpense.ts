import type { TripDocument } from './tripDocument';

/** In the order in which they are offered and summed. */
export const TRIP_EXPENSE_CATEGORIES = [
  'flight',
  'hotel',
  'transportation',
  'food',
  'activities',
  'guide',
  'shopping',
  'insurance',
  'visa',
  'other',
] as const;

export type ExpenseCategory = (typeof TRIP_EXPENSE_CATEGORIES)[number];
export type ExpenseAmount = number | string | null | undefined;

/** What a traveller has paid on a trip. */
export interface TripExpense {
  id: number | string;
  category: string;
  description?: string | null;
  /** As the receipt names it. */
  merchant?: string | null;
  amount?: ExpenseAmount;
  currency?: string | null;
  converted_amount?: ExpenseAmount;
  converted_currency?: string | null;
  expense_date?: string | null;
  /** "pending" while its receipt is read, "duplicate" when it matches one that counts already. */
  status: 'pending' | 'completed' | 'failed' | 'duplicate';
  /** "not_expense" for a document that is no receipt. */
  failure_reason?: string | null;
  trip_document?: TripDocument | null;
  /** Of the press that made it. */
  client_key?: string | null;
}

/** The sum of what was paid, in one currency. */
export interface ExpenseSummaryBlock {
  currency: string;
  converted?: boolean;
  source_currencies?: string[] | null;
  by_category?: Record<string, ExpenseAmount> | null;
  total?: ExpenseAmount;
  per_person?: ExpenseAmount;
}

export interface TripExpenses {
  expenses: TripExpense[];
  summary: ExpenseSummaryBlock[];
  traveler_count: number;
  display_currency: string | null;
}

/** What travellers write themselves. */
export interface ExpenseFields {
  category: ExpenseCategory;
  amount: number;
  currency: string;
  description: string;
}
