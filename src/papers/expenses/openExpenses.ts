import { session } from '@/core/session/session';
import { createStateStore } from '@/core/tools/createStateStore';

import type { Written } from './expenseForm';

export const expensesSheet = createStateStore<{
  userId: number;
  tripId: number;
  open: boolean;
  /** An expense that the traveller has begun in words. */
  begun?: Partial<Written>;
} | null>(null, { name: 'expensesSheet' });

session.onLeaving('account', { forget: () => expensesSheet.replaceState(null) });

/** For a trip of one's own, over whatever is shown, with what was said in the form of a new expense. */
export function beginExpense({ id }: { id: number }, begun?: Partial<Written>): void {
  const { user } = session.store.getState();
  if (user) expensesSheet.replaceState({ userId: user.id, tripId: id, open: true, begun });
}

export const openExpenses = ({ id }: { id: number }): void => beginExpense({ id });
