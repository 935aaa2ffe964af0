import { clearWithTrip } from '@/trips/copies/clearWithTrip';

/** The wishes for changes that were noted for a trip go with it, also from memory. */
export const startModify = (): void =>
  clearWithTrip('notes', async ({ id, type }) => {
    if (type !== 'user_trip') return;
    const { pendingNotes } = await import('./notes/pendingNotesStore');
    await pendingNotes.clear(id);
    const { keepTyped, NOTHING_TYPED } = await import('./notes/typedNotes');
    keepTyped(id, NOTHING_TYPED);
  });
