import { followedList } from '@/core/outbox/followedList';
import { newWaiting } from '@/core/outbox/newWaiting';
import type { Waiting } from '@/core/outbox/outbox.types';
import { createStateStore } from '@/core/tools/createStateStore';
import { storedValue } from '@/core/tools/stored';

import type { ExpenseFormValues } from './expenseForm';
import { EXPENSE_QUEUE_KEY } from './queueKey';

/** An expense that only the phone knows, as it was said or typed. */
export interface WaitingExpense extends Waiting {
  tripId: number;
  form: ExpenseFormValues;
  /** The traveller hasn't saved it yet. */
  isDraft: boolean;
}

export const waitingExpense = (
  tripId: number,
  form: ExpenseFormValues,
  isDraft: boolean,
): WaitingExpense => ({ ...newWaiting(form.key), tripId, form, isDraft });

/** As lists follow them. Null until they were read. */
export const waitingExpenses = createStateStore<{ entries: WaitingExpense[] | null }>(
  { entries: null },
  { name: 'waitingExpenses' },
);

export const storedWaiting = followedList(
  storedValue<WaitingExpense[]>({
    key: EXPENSE_QUEUE_KEY,
    read: (value) => (Array.isArray(value) ? (value as WaitingExpense[]) : null),
  }),
  (entries) => waitingExpenses.setState({ entries }),
  () => !!waitingExpenses.state.entries,
);
