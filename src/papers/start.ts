import { offerTripParts } from '@/saving/download/tripParts';
import { clearWithTrip } from '@/trips/copies/clearWithTrip';

import { followPapers } from './followPapers';

const expenses = async () => (await import('./expenses/keptExpenses')).keptExpenses;

/** Before the session is restored. */
export function startPapers(): void {
  clearWithTrip('documents', async ({ id, type }) => {
    if (type === 'user_trip')
      await (await import('./documents/keptDocuments')).keptDocuments.forget(id);
  });
  clearWithTrip('expenses', async ({ id, type }) => {
    if (type === 'user_trip') await (await expenses()).forget(id);
  });
  offerTripParts({
    papers: { bring: async (...trip) => (await import('./bringPapers')).bringPapers(...trip) },
  });
  followPapers();
}
