import { asRecord } from '@/core/client/apiError';
import { clock } from '@/platform/clock/clock';

/** A wish for a saved trip, kept until the assistant gets it. */
export interface Note {
  message: string;
  timestamp: number;
  /** The assistant has refused it. It leaves the tray when another wish comes. */
  isRefused?: boolean;
  /** Of a day: by then it may have another number. */
  dayId?: number | string;
}

/** At most one note for the whole trip and one for each of its days, which count from 1. */
export interface PendingModifications {
  trip: Note | null;
  days: Readonly<Record<number, Note>>;
}

export interface PendingNote extends Note {
  type: 'trip' | 'day';
  dayNumber?: number;
}

export const NO_NOTES: PendingModifications = { trip: null, days: {} };

export function removeDayNote(notes: PendingModifications, day: number): PendingModifications {
  const { [day]: _gone, ...days } = notes.days;
  return { ...notes, days };
}

export const withoutRefused = (notes: PendingModifications): PendingModifications =>
  pendingList(notes).reduce(
    (left, { dayNumber, isRefused }) =>
      isRefused && dayNumber !== undefined ? removeDayNote(left, dayNumber) : left,
    notes,
  );

/** Puts notes in their slots. A later one replaces what is there. */
export function restoreNotes(
  notes: PendingModifications,
  list: readonly (Omit<PendingNote, 'timestamp'> & { timestamp?: number })[],
): PendingModifications {
  return list.reduce((all, { type, dayNumber, ...given }) => {
    const { message, timestamp = clock.now(), isRefused, dayId } = given;
    const note = { message, timestamp, ...(isRefused && { isRefused }), ...(dayId && { dayId }) };
    if (type === 'trip') return { ...all, trip: note };
    return dayNumber ? { ...all, days: { ...all.days, [dayNumber]: note } } : all;
  }, notes);
}

/** Adds a wish for the whole trip to those that wait already: each is typed into an empty field. */
export function addTripNote(notes: PendingModifications, message: string): PendingModifications {
  const before = notes.trip?.message.split('\n') ?? [];
  const lines = before.includes(message) ? before : [...before, message];
  return restoreNotes(notes, [{ type: 'trip', message: lines.join('\n') }]);
}

/** The note for the trip, then those for its days in order. */
export const pendingList = ({ trip, days }: PendingModifications): PendingNote[] => [
  ...(trip ? [{ type: 'trip' as const, ...trip }] : []),
  // Whole numbers as keys come in rising order.
  ...Object.entries(days).map(([day, note]) => ({
    type: 'day' as const,
    dayNumber: Number(day),
    ...note,
  })),
];

/** All notes as one request to the assistant, which reads English. */
export const buildCombinedMessage = (notes: PendingModifications): string =>
  pendingList(notes)
    .map(({ dayNumber, message }) =>
      dayNumber === undefined
        ? `Update the entire trip with: ${message}`
        : `Update day ${dayNumber} with: ${message}`,
    )
    .join('\n');

const SENT_LINE = /^Update (?:the entire trip|day (\d+)) with: /gm;

/** A request as the traveller has written it. `nameDay` says which day a wish is for. */
export const wishesOfMessage = (message: string, nameDay: (day: string) => string): string =>
  message.replace(SENT_LINE, (_, day?: string) => (day ? `${nameDay(day)}: ` : ''));

/** The notes as the request of a new trip. */
export const newTripQueryFromNotes = (notes: readonly Note[], maxLength?: number): string =>
  notes
    .map(({ message }) => message.trim())
    .filter(Boolean)
    .join('\n')
    .slice(0, maxLength || undefined);

function notesByDay(stored: unknown, firstDay: number): PendingModifications['days'] {
  const days = Object.entries(asRecord(stored)).map(([day, note]) => [
    Number(day) + firstDay,
    note,
  ]);
  return Object.fromEntries(days);
}

/** Reads what was stored, also by earlier versions, which counted the days from 0. */
export function readPendingModifications(stored: unknown): PendingModifications {
  const { trip, days, tripModification, dayModifications } = asRecord(stored);
  if (trip !== undefined || days !== undefined)
    return { trip: (trip as Note) || null, days: notesByDay(days, 0) };
  return {
    trip: (tripModification as Note) || null,
    days: notesByDay(dayModifications, 1),
  };
}
