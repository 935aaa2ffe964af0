/*
 * Registers with the rest of the app what papers need: what goes when a trip is cleared, how
 * unsent expenses are sent, and what is brought for a saved trip. The modules that do the work are
 * imported inside callbacks, so startup doesn't load them from here.
 */
import { sendWhenPossible } from '@/core/outbox/sendWhenPossible';
import { offerTripParts } from '@/saving/download/tripParts';
import { clearWithTrip } from '@/trips/copies/clearWithTrip';

import { EXPENSE_QUEUE_KEY } from './expenses/queueKey';
import { followPapers } from './followPapers';

const expenses = async () => (await import('./expenses/keptExpenses')).keptExpenses;
const unsentExpenses = async () => (await import('./expenses/expenseOutbox')).expenseSender;

/** Before the session is restored. */
export function startPapers(): void {
  clearWithTrip('documents', async ({ id, type }) => {
    if (type === 'user_trip')
      await (await import('./documents/keptDocuments')).keptDocuments.forget(id);
  });
  clearWithTrip('expenses', async ({ id, type }) => {
    if (type !== 'user_trip') return;
    await (await expenses()).forget(id);
    // Otherwise expenses still waiting for the cleared trip would stay in the queue.
    await (await unsentExpenses()).discard(({ tripId }) => tripId === id);
  });
  sendWhenPossible([EXPENSE_QUEUE_KEY], unsentExpenses);
  offerTripParts({
    papers: { bring: async (...trip) => (await import('./bringPapers')).bringPapers(...trip) },
  });
  followPapers();
}
