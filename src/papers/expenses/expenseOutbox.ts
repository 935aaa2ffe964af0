import { failureOf, isGone } from '@/core/client/failure';
import { outbox } from '@/core/outbox/outbox';
import { createSender } from '@/core/outbox/sender';
import type { TripExpense } from '@/records/tripExpense';
import { announcer } from '@/trips/edits/announcer';

import { expenseApi } from './expenseApi';
import { fieldsOfForm } from './expenseForm';
import { keptExpenses } from './keptExpenses';
import { storedWaiting, type WaitingExpense } from './waitingExpenses';

export const sentExpenses = announcer<{ tripId: number; expense: TripExpense | null }>(
  'TripExpenses',
);

/** The backend knows each by its key, and counts it once, however often it is sent. */
async function make({ userId, tripId, client_key, form }: WaitingExpense) {
  const fields = fieldsOfForm(form);
  if (!userId || !fields) throw new Error('An expense without a sum');
  const api = expenseApi(userId, tripId);
  const made = await api.create({ ...fields, expense_date: form.date, client_key });
  return { api, fields, made };
}

export const expenseOutbox = outbox<WaitingExpense, TripExpense | null>({
  name: 'TripExpenses',
  stored: storedWaiting,
  called: () => 'expense',
  isDraft: ({ isDraft }) => isDraft,
  lane: ({ client_key }) => client_key,
  async send(entry) {
    const { api, fields, made } = await make(entry);
    // It may have arrived before it was written anew.
    return made && entry.form.waits ? api.update(made.id, fields) : made;
  },
  async sent({ tripId }, expense) {
    if (!expense) return;
    // Nobody may look at the list before the network is gone again.
    await keptExpenses.add(tripId, expense).catch(() => undefined);
    sentExpenses.tell({ tripId, expense });
  },
  // It stays until the traveller corrects it or throws it away. Where its trip is gone, nobody can.
  refused: async (entry, error) =>
    isGone(failureOf(error)) ? [] : [{ ...entry, isDraft: true, attempts: 0 }],
  async undo(entry) {
    const { api, made } = await make(entry);
    if (made) await api.remove(made.id);
    // A list may have seen it meanwhile.
    sentExpenses.tell({ tripId: entry.tripId, expense: null });
  },
});

export const expenseSender = createSender([expenseOutbox]);
