import { clearWithTrip } from '@/trips/copies/clearWithTrip';

/** Before the session is restored. */
export const startPapers = (): void =>
  clearWithTrip('documents', async ({ id, type }) => {
    if (type === 'user_trip')
      await (await import('./documents/keptDocuments')).keptDocuments.forget(id);
  });
