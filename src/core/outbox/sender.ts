import { clock } from '@/platform/clock/clock';
import { network } from '@/platform/network/network';
import type { Unsent } from '../session/sessionSteps';

import type { Outbox } from './outbox';
import type { Round, SendOptions, Waiting } from './outbox.types';

type AnyOutbox = Pick<
  Outbox<any, any>,
  'name' | 'unsent' | 'send' | 'discard' | 'handOver' | 'nextAttemptAt'
>;

type AnyEntry = Waiting & Readonly<Record<string, unknown>>;

const SOONEST_MS = 5000;

/**
 * Sends what waits in outboxes that belong together, in the given order, one run at a time, and
 * comes back when the next entry is due. Where one waits for another, it goes round again.
 */
export function createSender(
  outboxes: readonly AnyOutbox[],
  /** After each run, with what it has sent. */
  onRun: (nextAttemptAt: number | null) => unknown = () => undefined,
) {
  let running: Promise<number | null> | null = null;
  let again: Round | null = null;
  let cancelTimer = () => {};

  async function nextAttemptAt(): Promise<number | null> {
    const times = await Promise.all(outboxes.map((outbox) => outbox.nextAttemptAt()));
    const known = times.filter((time) => time !== null);
    return known.length ? Math.min(...known) : null;
  }

  async function round(options: Round): Promise<number> {
    let done = 0;
    for (const outbox of outboxes)
      done += await outbox.send(options).catch((error: unknown) => {
        console.warn(`[${outbox.name}] Sending failed:`, error);
        return 0;
      });
    return done;
  }

  async function run(): Promise<number | null> {
    let next: number | null;
    do {
      cancelTimer();
      for (let sent = 1; sent || again;) {
        const options = again ?? {};
        again = null;
        sent = await round(options);
      }
      next = await nextAttemptAt();
      // The network's return starts a run by itself.
      if (next !== null && network.state().online)
        cancelTimer = clock.after(Math.max(SOONEST_MS, next - clock.now()), () => void flush());
      await onRun(next);
    } while (again);
    running = null;
    return next;
  }

  /** Answers when the next entry is due. A call during a run adds a round to it. */
  function flush(options: SendOptions = {}): Promise<number | null> {
    again = {
      askedAt: options.force ? clock.now() : again?.askedAt,
      last: again?.last || options.last,
    };
    return (running ??= run().catch((error: unknown) => {
      running = null;
      throw error;
    }));
  }

  return {
    flush,
    /** What this user has entered and is still on the phone alone. */
    unsent: async (userId: number): Promise<Unsent[]> =>
      (await Promise.all(outboxes.map((outbox) => outbox.unsent(userId)))).flat(),
    async discard(isMeant: (entry: AnyEntry) => boolean): Promise<void> {
      for (const outbox of outboxes) await outbox.discard(isMeant);
    },
    async handOver(from: number, to: number): Promise<void> {
      for (const outbox of outboxes) await outbox.handOver(from, to);
    },
  };
}

export type Sender = ReturnType<typeof createSender>;
