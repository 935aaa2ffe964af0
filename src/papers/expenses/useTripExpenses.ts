import { useEffect, useState } from 'react';

import { useShown } from '@/core/client/useShown';
import { useAuth } from '@/core/session/useAuth';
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
  type Written,
} from './expenseForm';
import { openLedger } from './expenseLedger';
import { expenseOutbox, sentExpenses } from './expenseOutbox';
import { type WaitingExpense, waitingExpenses } from './waitingExpenses';

const EXPENSE_POLL_INTERVAL_MS = 3000;
const EXPENSE_POLL_STALL_MS = 120_000;

/** What nobody has but its form. */
const isNew = ({ id, waits }: ExpenseFormValues): boolean => id === undefined && !waits;

/** The expenses of one trip while one looks at them, and the form in which one is written. */
export function useTripExpenses(userId: number, tripId: number, begun?: Partial<Written>) {
  const [ledger] = useState(() => openLedger(userId, tripId));
  const [written, setForm] = useState<ExpenseFormValues | null>(() =>
    begun ? begunForm(begun) : null,
  );
  /** The key of the form that is being saved. */
  const [saving, setSaving] = useState<string | null>(null);
  const state = useStore(ledger.store);
  const { entries } = useStore(waitingExpenses);
  const { online } = useNetworkState();
  const { user } = useAuth();
  /** The traveller's own, as in a form that is opened by hand. */
  const currency = state.loading
    ? ''
    : state.display_currency || user?.preferred_currency || DEFAULT_CURRENCY;
  const withCurrency = (one: ExpenseFormValues): ExpenseFormValues => ({
    ...one,
    currency: one.currency || (one.asksCurrency ? '' : currency),
  });
  const form = written && withCurrency(written);

  useEffect(() => void ledger.load(), [ledger, online]);
  useShown(state.expenses);

  const isRead = entries !== null;
  useEffect(() => {
    if (!isRead)
      expenseOutbox
        .read()
        .catch((error) => console.warn('[TripExpenses] Those that wait were not read:', error));
  }, [isRead]);
  useEffect(
    () => sentExpenses.listen((sent) => sent.tripId === tripId && ledger.arrived(sent.expense)),
    [ledger, tripId],
  );
  // What is on its way is no draft any more, and one again if it isn't taken.
  useEffect(() => {
    if (written && isNew(written) && written.key !== saving) void ledger.keepDraft(written);
  }, [ledger, written, saving]);

  const isReading = state.expenses.some(({ status }) => status === 'pending');
  const { gaveUp } = usePolling({
    interval: EXPENSE_POLL_INTERVAL_MS,
    enabled: online && isReading,
    pollFn: ledger.refresh,
    maxAttempts: EXPENSE_POLL_STALL_MS / EXPENSE_POLL_INTERVAL_MS,
  });

  function cancel(): void {
    setForm(null);
    if (form && isNew(form)) void ledger.throwAway(form.key);
  }

  async function save(): Promise<void> {
    if (!form) return;
    setSaving(form.key);
    const saved = await ledger.save(form);
    setSaving(null);
    if (!saved) return;
    setForm((open) => {
      if (open?.key !== form.key) return open;
      if (open === written) return null;
      // What was typed meanwhile corrects what is saved by now.
      return {
        ...open,
        ...(saved.expense ? correcting(saved.expense, open.currency) : { waits: true }),
      };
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
    /** Those that the backend doesn't have yet. The list may know one whose answer was lost. */
    waiting: (entries ?? [])
      .filter(
        (one) =>
          one.tripId === tripId &&
          one.userId === userId &&
          !one.removeAfterSync &&
          one.client_key !== form?.key &&
          !state.expenses.some(({ client_key }) => client_key === one.client_key),
      )
      .map((one) => ({ ...one, form: withCurrency(one.form) }))
      .reverse(),
    throwAway: ({ client_key }: WaitingExpense) => ledger.throwAway(client_key),
    form: form && { values: form, change: setForm, cancel, save },
    write: () => setForm(begunForm({})),
    edit: (expense: TripExpense) => setForm(formOfExpense(expense, state.display_currency)),
    editWaiting: (one: WaitingExpense) => setForm({ ...one.form, waits: true }),
  };
}

export type UsedLedger = ReturnType<typeof useTripExpenses>;
