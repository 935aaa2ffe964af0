import { useEffect, useSyncExternalStore } from 'react';

import {
  addTripNote,
  buildCombinedMessage,
  NO_NOTES,
  pendingList,
  type PendingNote,
  removeDayNote,
  restoreNotes,
} from './pendingNotes';
import { pendingNotes } from './pendingNotesStore';

/** The wishes that wait for the assistant, of one of the traveller's trips. */
export function usePendingModifications(preferenceId: number) {
  const known = useSyncExternalStore(pendingNotes.subscribe, () => pendingNotes.of(preferenceId));
  useEffect(() => void pendingNotes.load(preferenceId), [preferenceId]);
  const notes = known ?? NO_NOTES;
  const list = pendingList(notes);
  const put = (...added: Parameters<typeof restoreNotes>[1]) =>
    pendingNotes.change(preferenceId, (before) => restoreNotes(before, added));
  return {
    loading: !known,
    list,
    count: list.length,
    tripNote: notes.trip,
    dayNote: (day: number) => notes.days[day] ?? null,
    /** All of them as one request. */
    combinedMessage: buildCombinedMessage(notes),
    addTripNote: (message: string) =>
      pendingNotes.change(preferenceId, (before) => addTripNote(before, message)),
    addDayNote: (dayNumber: number, message: string) => put({ type: 'day', dayNumber, message }),
    removeTripNote: () =>
      pendingNotes.change(preferenceId, (before) => ({ ...before, trip: null })),
    removeDayNote: (day: number) =>
      pendingNotes.change(preferenceId, (before) => removeDayNote(before, day)),
    clearAll: () => pendingNotes.change(preferenceId, () => NO_NOTES),
    /** Puts back what the assistant has refused. */
    restoreNotes: (refused: readonly PendingNote[]) => put(...refused),
  };
}
