/*
 * Registers the senders of stored calls for help and check-ins, and tells a user whose session
 * ends about a call that still waits. The code behind them is imported inside the callbacks, so
 * starting up doesn't load it.
 */
import { sendWhenPossible } from '@/core/outbox/sendWhenPossible';
import { session } from '@/core/session/session';
import { storedTexts } from '@/core/tools/stored';

const SOS = '@watch_over_me_sos_queue';
const sos = () => import('./watch/sos');

/** Before the session is restored. Calls for help go first, and nothing deletes them. */
export function startSafety(): void {
  sendWhenPossible([SOS], async () => (await sos()).sosSender, { stays: true });
  sendWhenPossible(
    ['@watch_over_me_event_queue'],
    async () => (await import('./watch/checkIns')).checkInSender,
    { stays: true },
  );
  session.onEnding({
    async clear({ user }) {
      // The stored text is looked at before anything is imported, so an empty queue costs one
      // read.
      const [waiting] = await storedTexts.get([SOS]);
      if (!user || !waiting) return;
      const left = await (await import('./watch/sosOutbox')).sosOutbox.read();
      // The queue can hold calls of several users. Only the newest of the one who leaves is told
      // of.
      const last = left.findLast(({ userId }) => userId === user.id);
      if (last) (await import('./watch/sosNotices')).sayItWaitsForSignIn(last);
    },
  });
}
