import { failureOf, isPassing } from '@/core/client/failure';
import type { TripDraft } from '@/records/draft';

import { resolveDraftDays } from '../draft/draftDays';
import { isDraftBusy } from '../draft/modifyMode';
import type { DraftedTrip, UserTripDraftsApi } from '../draft/userTripDraftsApi';
import {
  buildCombinedMessage,
  newTripQueryFromNotes,
  NO_NOTES,
  pendingList,
} from '../notes/pendingNotes';
import { pendingNotes } from '../notes/pendingNotesStore';
import { typeWish } from '../notes/typedNotes';
import {
  type SentRequest,
  sentRequests,
  withDaysNow,
  withoutSent,
  withReturned,
} from '../notes/sentRequests';

/**
 * Sends the wishes of a trip's tray, and keeps them until the assistant is done with them: it may
 * decline them, the answer may get lost, and the app may be closed meanwhile.
 */
export function requestOf(trip: DraftedTrip, api: UserTripDraftsApi) {
  const name = String(trip.id);
  let sent: SentRequest | null = null;

  async function keep(next: SentRequest | null): Promise<void> {
    sent = next;
    // Without room on the phone they last as long as the screen.
    await (next ? sentRequests.set(name, next) : sentRequests.remove(name)).catch(() => undefined);
  }

  async function arrived(request: SentRequest): Promise<void> {
    await keep({ ...request, arrived: true });
    await pendingNotes.change(trip.id, (notes) => withoutSent(notes, request.notes));
  }

  async function isThere({ before, message }: SentRequest, draft: TripDraft | null) {
    const isSame = draft?.updated_at === before.updated_at && draft?.status === before.status;
    if (isSame && !isDraftBusy(draft)) return false;
    const said = await api.getChatMessages(trip);
    const last = said.findLast(({ role }) => role !== 'assistant');
    return last?.content.trim() === message.trim();
  }

  return {
    /** Answers whether there was something to send. */
    async send({ id, updated_at, status }: TripDraft): Promise<boolean> {
      await pendingNotes.load(trip.id);
      const notes = pendingNotes.of(trip.id) ?? NO_NOTES;
      const message = buildCombinedMessage(notes);
      if (!message) return false;
      const request = {
        notes: pendingList(notes),
        message,
        arrived: false,
        before: { updated_at, status },
      };
      await keep(request);
      try {
        await api.processMessage(trip, id, message);
      } catch (error) {
        if (!isPassing(failureOf(error))) await keep(null);
        throw error;
      }
      await arrived(request);
      return true;
    },

    /**
     * Call with each draft that is read. Answers whether the assistant has a request from here, and
     * throws while nobody knows: it would be sent twice.
     */
    async settle(draft: TripDraft | null): Promise<boolean> {
      if (!sent) {
        sent = await sentRequests.get(name).catch(() => null);
        // The app may have been closed before it was out of the tray.
        if (sent?.arrived) await arrived(sent);
      }
      if (sent && !sent.arrived) await ((await isThere(sent, draft)) ? arrived(sent) : keep(null));
      // Only now: what was sent is found in the tray by the numbers that its days had then.
      const { days } = resolveDraftDays(draft);
      await pendingNotes.change(trip.id, (notes) => withDaysNow(notes, days));
      return !!sent;
    },

    hasArrived: () => !!sent?.arrived,

    /**
     * Puts wishes that didn't come true back into the tray. A refused one for the whole trip goes back
     * into its field: in the tray it would be sent, and refused, once more. Answers them all as those
     * of a new trip.
     */
    async end({ isDone, isRejected }: { isDone: boolean; isRejected: boolean }): Promise<string> {
      const notes = sent?.notes ?? [];
      const refused = isRejected ? notes.filter(({ type }) => type === 'trip') : [];
      const returned = isDone ? [] : notes.filter((note) => !refused.includes(note));
      for (const { message } of refused) await typeWish(trip.id, message, { isRefused: true });
      if (returned.length)
        await pendingNotes.change(trip.id, (held) =>
          // Of several, nobody knows which one was refused.
          withReturned(held, returned, isRejected && notes.length === 1),
        );
      await keep(null);
      return newTripQueryFromNotes(notes);
    },
  };
}
export type DraftRequest = ReturnType<typeof requestOf>;
