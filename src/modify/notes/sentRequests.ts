import { storedFamily } from '@/core/tools/stored';

import {
  NO_NOTES,
  pendingList,
  type PendingModifications,
  type PendingNote,
  removeDayNote,
  restoreNotes,
} from './pendingNotes';

/** What the assistant was asked for, kept until its run is over: it may still say no. */
export interface SentRequest {
  notes: PendingNote[];
  /** The notes as they were sent. */
  message: string;
  /** The backend has it. Until that is known the notes also stay in the tray. */
  arrived: boolean;
  /** The draft as it was before. */
  before: { updated_at?: string; status?: string | null };
}

/** By the id of the traveller's trip. */
export const sentRequests = storedFamily<SentRequest>({
  key: 'sent_modifications_',
  read: (value) => (Array.isArray((value as SentRequest | null)?.notes) ? (value as never) : null),
});

const slotOf = ({ trip, days }: PendingModifications, { dayNumber }: PendingNote) =>
  dayNumber === undefined ? trip : days[dayNumber];

/** Takes out what was sent, and leaves what was written since. */
export const withoutSent = (
  notes: PendingModifications,
  sent: readonly PendingNote[],
): PendingModifications =>
  sent.reduce((left, note) => {
    const { dayNumber: day, message } = note;
    const held = slotOf(left, note);
    if (held?.message.startsWith(`${message}\n`))
      return restoreNotes(left, [{ ...note, message: held.message.slice(message.length + 1) }]);
    if (held?.message !== message) return left;
    return day === undefined ? { ...left, trip: null } : removeDayNote(left, day);
  }, notes);

/** Puts notes that didn't come true back, before what was written in their place since. */
export const withReturned = (
  notes: PendingModifications,
  returned: readonly PendingNote[],
  isRefused = false,
): PendingModifications =>
  restoreNotes(
    notes,
    returned.map((note) => {
      const since = slotOf(notes, note)?.message;
      const isKept = since === undefined || since.includes(note.message);
      const message = isKept ? (since ?? note.message) : `${note.message}\n${since}`;
      return { ...note, message, isRefused: isRefused && since === undefined };
    }),
  );

/** Each wish for a day goes with it: the days may have changed places, also on another phone. */
export const withDaysNow = (
  notes: PendingModifications,
  days: readonly { id: number | string; day: number }[],
): PendingModifications =>
  pendingList(notes).reduce((all, note) => {
    const day = days.find(({ id }) => id === note.dayId);
    const moved = day ? { ...note, dayNumber: day.day } : note;
    return withReturned(all, [moved], note.isRefused);
  }, NO_NOTES);
