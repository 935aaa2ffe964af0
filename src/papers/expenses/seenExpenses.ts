/*
 * Stores the expenses of each trip as last seen, and merges a newly arrived one into them.
 */
import { storedFamily } from '@/core/tools/stored';
import type { TripExpense, TripExpenses } from '@/records/tripExpense';

import { withExpense } from './expenseAmounts';

export const seenExpenses = storedFamily<TripExpenses>({
  key: 'trip_expenses_seen_v1_',
  read: (value) => {
    const { expenses, summary } = (value ?? {}) as Partial<TripExpenses>;
    // Without both lists, a stored value counts as never seen.
    return Array.isArray(expenses) && Array.isArray(summary) ? (value as TripExpenses) : null;
  },
});

/** One that has reached the backend since its trip was looked at. */
export async function addSeen(tripId: number, expense: TripExpense): Promise<void> {
  const seen = await seenExpenses.get(String(tripId));
  // A trip without an entry gets none here: this one expense would pass for its whole list.
  if (seen) await seenExpenses.set(String(tripId), { ...seen, ...withExpense(seen, expense) });
}
