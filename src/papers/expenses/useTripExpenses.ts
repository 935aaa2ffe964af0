import { useEffect, useState } from 'react';

import { useShown } from '@/core/client/useShown';
import { DEFAULT_CURRENCY } from '@/core/texts/currencies';
import { usePolling } from '@/core/tools/usePolling';
import { useStore } from '@/core/tools/useStore';
import { useNetworkState } from '@/core/ui/useNetworkState';
import type { TripExpense } from '@/records/tripExpense';

import {
  begunForm,
  correcting,
  type ExpenseFormValues,
  formOfExpense,
  newExpenseForm,
  type Written,
} from './expenseForm';
import { openLedger } from './expenseLedger';

const EXPENSE_POLL_INTERVAL_MS = 3000;
const EXPENSE_POLL_STALL_MS = 120_000;

/** The expenses of one trip while one looks at them, and the form in which one is written. */
export function useTripExpenses(userId: number, tripId: number, begun?: Partial<Written>) {
  const [ledger] = useState(() => openLedger(userId, tripId));
  const [written, setForm] = useState<ExpenseFormValues | null>(() =>
    begun ? begunForm(begun) : null,
  );
  /** The form whose expense was sent last: while it is open, that had no answer. */
  const [sent, setSent] = useState<ExpenseFormValues['opened']>();
  const state = useStore(ledger.store);
  const { online } = useNetworkState();
  /** The traveller's own, as in a form that is opened by hand. */
  const currency = state.loading ? '' : state.display_currency || DEFAULT_CURRENCY;
  const form = written && {
    ...written,
    currency: written.currency || (written.asksCurrency ? '' : currency),
  };

  useEffect(() => void ledger.load(), [ledger, online]);
  useShown(state.expenses, !!form && form.opened === sent);

  const isReading = state.expenses.some(({ status }) => status === 'pending');
  const { gaveUp } = usePolling({
    interval: EXPENSE_POLL_INTERVAL_MS,
    enabled: online && isReading,
    pollFn: ledger.refresh,
    maxAttempts: EXPENSE_POLL_STALL_MS / EXPENSE_POLL_INTERVAL_MS,
  });

  async function save(): Promise<void> {
    if (!form) return;
    setSent(form.opened);
    const saved = await ledger.save(form);
    if (!saved) return;
    setForm((open) => {
      if (open?.opened !== form.opened) return open;
      // What was typed meanwhile corrects what is saved by now.
      return open !== written && saved.expense
        ? { ...open, ...correcting(saved.expense, open.currency) }
        : null;
    });
  }

  return {
    ...state,
    stalled: gaveUp,
    isReadOnly: !online,
    load: ledger.load,
    addReceipt: ledger.addReceipt,
    addDocument: ledger.addDocument,
    keep: ledger.keep,
    remove: ledger.remove,
    form: form && {
      values: form,
      change: setForm,
      cancel: () => setForm(null),
      save,
    },
    write: () => setForm(newExpenseForm(state.display_currency)),
    edit: (expense: TripExpense) => setForm(formOfExpense(expense, state.display_currency)),
  };
}

export type UsedLedger = ReturnType<typeof useTripExpenses>;
