import { session } from '@/core/session/session';
import { createStateStore } from '@/core/tools/createStateStore';

/** What stands in the field for wishes, by trip, when the traveller leaves the screen. */
export const typedNotes = createStateStore<Record<number, string>>({}, { name: 'typedNotes' });
session.onEnding({ clear: async () => typedNotes.replaceState({}) });
