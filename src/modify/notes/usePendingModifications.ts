import { useEffect, useSyncExternalStore } from 'react';

import {
  addTripNote,
  buildCombinedMessage,
  NO_NOTES,
  pendingList,
  type PendingNote,
  removeDayNote,
  restoreNotes,
  withoutRefused,
} from './pendingNotes';
import { pendingNotes } from './pendingNotesStore';

/** The wishes that wait for the assistant, of one of the traveller's trips. */
export function usePendingModifications(preferenceId: number) {
  const known = useSyncExternalStore(pendingNotes.subscribe, () => pendingNotes.of(preferenceId));
  useEffect(() => void pendingNotes.load(preferenceId), [preferenceId]);
  const notes = known ?? NO_NOTES;
  const list = pendingList(notes);
  return {
    loading: !known,
    list,
    count: list.length,
    tripNote: notes.trip,
    dayNote: (day: number) => notes.days[day] ?? null,
    /** All of them as one request. */
    combinedMessage: buildCombinedMessage(notes),
    addTripNote: (message: string) =>
      pendingNotes.change(preferenceId, (before) => addTripNote(withoutRefused(before), message)),
    addDayNote: (dayNumber: number, message: string, dayId?: PendingNote['dayId']) =>
      pendingNotes.change(preferenceId, (before) =>
        restoreNotes(withoutRefused(before), [{ type: 'day', dayNumber, message, dayId }]),
      ),
    removeTripNote: () =>
      pendingNotes.change(preferenceId, (before) => ({ ...before, trip: null })),
    removeDayNote: (day: number) =>
      pendingNotes.change(preferenceId, (before) => removeDayNote(before, day)),
    clearAll: () => pendingNotes.change(preferenceId, () => NO_NOTES),
  };
}
