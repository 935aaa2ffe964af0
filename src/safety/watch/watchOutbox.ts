import { failureOf } from '@/core/client/failure';
import { outbox } from '@/core/outbox/outbox';
import { presentUser } from '@/core/outbox/presentUser';
import { backoffMs } from '@/core/outbox/sendingRules';

import { openCalls } from './openCalls';
import { storedEvents } from './waitingEvents';
import { postEvent } from './watchApi';
import type { WatchEvent } from './watchEvent';
import { tell, type WatchNews } from './watchNews';

export const LONGEST_WAIT_MS = 30_000;

const FINAL = [400, 403, 404, 410, 422];
const isFinal = (error: unknown) => FINAL.includes(failureOf(error).status ?? 0);

interface Settings {
  name: string;
  kind: WatchEvent['kind'];
  lane: (event: WatchEvent) => string | number;
  mustWait?: (event: WatchEvent) => Promise<boolean>;
  /** What the backend has said in the end. */
  onEnd?: (event: WatchEvent, state: WatchNews['state'], watchers?: number | null) => void;
}

/** Events of one kind. Their account sends them, whoever has used the phone meanwhile. */
export const watchOutbox = ({ name, kind, lane, mustWait, onEnd = tell }: Settings) =>
  outbox<WatchEvent, number | null>({
    name,
    stored: storedEvents[kind],
    lane,
    mustWait,
    areApart: true,
    async send(event) {
      if (event.attempts === 1) tell(event, 'sending');
      try {
        // It may have left since the run began.
        if (presentUser() !== event.userId) throw new Error('Its account is away');
        return await postEvent(event);
      } catch (error) {
        tell(event, 'waiting');
        throw error;
      }
    },
    async sent(event, watchers) {
      onEnd(event, 'sent', watchers);
      await openCalls.note(event);
    },
    refused: async (event) => onEnd(event, 'refused'),
    isRefusal: isFinal,
    wait: (attempts) => backoffMs(attempts),
    longestWaitMs: LONGEST_WAIT_MS,
    // Until then it can be taken back, and a network that comes and goes must not cut that short.
    mayHurry: ({ attempts }) => attempts > 0,
  });
