import { sendWhenPossible } from '@/core/outbox/sendWhenPossible';
import { clearWithTrip } from '@/trips/copies/clearWithTrip';

const unsavedFacts = async () => (await import('./basics/unsavedFacts')).factsSender;

/** Before the session is restored. */
export function startModify(): void {
  // The wishes for changes that were noted for a trip go with it, also from memory.
  clearWithTrip('notes', async ({ id, type }) => {
    if (type !== 'user_trip') return;
    const { pendingNotes } = await import('./notes/pendingNotesStore');
    await pendingNotes.clear(id);
    const { keepTyped, NOTHING_TYPED } = await import('./notes/typedNotes');
    keepTyped(id, NOTHING_TYPED);
  });
  clearWithTrip('facts that wait', async ({ id, type }) => {
    if (type === 'user_trip') await (await unsavedFacts()).discard(({ tripId }) => tripId === id);
  });
  sendWhenPossible(['@trip_facts_queue'], unsavedFacts);
}
