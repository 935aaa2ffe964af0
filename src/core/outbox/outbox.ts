import { refreshGuestToken } from '../session/guest';
import type { Unsent } from '../session/sessionSteps';
import { series } from '../tools/series';
import { clock } from '@/platform/clock/clock';
import { network } from '@/platform/network/network';

import { presentUser } from './presentUser';
import type { Delivery, OutboxSettings, Round, Waiting } from './outbox.types';
import {
  asksForPause,
  backoffMs,
  isAnswer,
  isDue,
  isRefusal,
  isStuck,
  LONGEST_WAIT_MS,
  SHORTEST_WAIT_MS,
  stopsAll,
} from './sendingRules';
import { waitingList } from './waitingList';

/** One whose trips an account has taken over is gone. */
const isStillGuest = async (id: number) => (await refreshGuestToken())?.user?.id === id;

/**
 * Changes that wait on the phone until the backend has them. An entry is stored before it is sent,
 * and goes only when the backend has answered; whatever happens in between, it is sent again.
 */
export function outbox<E extends Waiting, A = unknown>(settings: OutboxSettings<E, A>) {
  const { name, lane, longestWaitMs = LONGEST_WAIT_MS } = settings;
  const { settle, ...list } = waitingList(settings);
  const oneRun = series();
  const awaited = new Map<string, (delivery: Delivery<A>) => void>();
  /** Until then an entry rests also when it is asked for: several rooms hear of a network that is back. */
  const restsUntil = new Map<string, number>();
  let pausedUntil = 0;

  const isTime = (at: number) => isDue(at, clock.now(), longestWaitMs);
  const isWritten = (entry: E) => !!entry.removeAfterSync || !settings.isDraft?.(entry);

  /** What this user's session may send, the oldest first. */
  const sendable = async (userId: number): Promise<E[]> =>
    (await list.read()).filter((entry) => (entry.userId ?? userId) === userId && isWritten(entry));

  /** Whether an older one has to leave first. At the last chance it would be lost with those behind it. */
  function isBehind(entry: E, entries: E[], last = false): boolean {
    const leader = settings.follows?.(entry);
    const holdsBack = (older: E) =>
      lane(older) === lane(entry)
        ? !isStuck(older) || !(settings.areApart || older.removeAfterSync)
        : settings.waitsFor?.(entry, older);
    return entries
      .slice(0, entries.indexOf(entry))
      .some((older) => older.client_key === leader || (!last && holdsBack(older)));
  }

  async function tryLater({ client_key: key, attempts }: E, error: unknown): Promise<void> {
    console.warn(`[${name}] An entry is tried again later:`, error);
    const wait = settings.wait?.(attempts, error) ?? backoffMs(attempts);
    const nextAttemptAt = clock.now() + Math.min(wait, longestWaitMs);
    if (asksForPause(error)) pausedUntil = nextAttemptAt;
    restsUntil.set(key, clock.now() + (isAnswer(error) ? SHORTEST_WAIT_MS : 0));
    const left = await list.edit(key, (now) => ({
      ...now,
      nextAttemptAt,
      ...(isAnswer(error) && { answers: (now.answers ?? 0) + 1 }),
      ...settings.retried?.(now, error),
    }));
    if (!left?.isRenewed) awaited.get(key)?.({ kind: 'waiting', error });
  }

  async function refuse(entry: E, error: unknown): Promise<void> {
    const { client_key: key, removeAfterSync, guestId } = entry;
    console.warn(`[${name}] The backend has refused an entry:`, error);
    const isGuests = guestId !== undefined && (await isStillGuest(guestId).catch(() => null));
    if (isGuests === null) return tryLater(entry, error);
    if (isGuests) {
      // The account had no room for the guest's trips: they wait until the guest returns.
      await list.edit(key, (now) => ({ ...now, userId: guestId, guestId: undefined }));
      return;
    }
    const isAwaited = awaited.has(key);
    const gone = await settle(
      entry,
      async (now) => (removeAfterSync ? [] : settings.refused?.(now, error, isAwaited)),
      { isRefused: true },
    );
    for (const { client_key } of gone) awaited.get(client_key)?.({ kind: 'refused', error });
  }

  async function sendOne(key: string, userId: number): Promise<'answered' | 'later' | 'stop'> {
    const entry = await list.edit(key, (now) => ({
      ...now,
      attempts: now.attempts + 1,
      isRenewed: false,
    }));
    if (!entry) return 'answered';
    try {
      if (entry.removeAfterSync) {
        await settings.undo?.(entry);
        await settle(entry, async () => []);
        return 'answered';
      }
      const answer = await settings.send(entry);
      const [sent] = await settle(entry, async (now) => settings.sent?.(now, answer));
      if (sent) awaited.get(key)?.({ kind: 'sent', answer });
      return 'answered';
    } catch (error) {
      // A refusal may be meant for somebody else, who has signed in meanwhile.
      if (presentUser() === userId && (settings.isRefusal ?? isRefusal)(error, entry)) {
        await refuse(entry, error);
        return 'answered';
      }
      await tryLater(entry, error);
      return stopsAll(error) ? 'stop' : 'later';
    }
  }

  /** Sends what is due, one entry at a time, and before that what `isAsked` for. Counts the answers. */
  async function run(
    { askedAt = null, last = false }: Round,
    isAsked = (_: E) => true,
  ): Promise<number> {
    const userId = presentUser();
    const { online, hasNetwork } = network.state();
    // Nobody may have looked for a while whether a silent network lives again.
    if (userId === null || !(last ? hasNetwork : online)) return 0;
    const hurries = (entry: E): boolean =>
      askedAt !== null &&
      askedAt >= (restsUntil.get(entry.client_key) ?? 0) &&
      isAsked(entry) &&
      (settings.mayHurry?.(entry) ?? true);
    const isReady = (entry: E): boolean =>
      last || !!entry.isRenewed || isTime(entry.nextAttemptAt) || hurries(entry);
    const passed = new Set<string>();
    let answered = 0;

    while (presentUser() === userId && (last || isTime(pausedUntil))) {
      // Read anew each time: entries come and change while others are on their way.
      const entries = await sendable(userId);
      const entry = entries.find(
        (one) => !passed.has(one.client_key) && !isBehind(one, entries, last),
      );
      if (!entry) break;
      passed.add(entry.client_key);
      if (!isReady(entry) || (await settings.mustWait?.(entry))) continue;
      const outcome = await sendOne(entry.client_key, userId);
      if (outcome === 'stop') break;
      if (outcome === 'answered') answered++;
    }
    return answered;
  }

  return {
    name,
    ...list,
    send: (round: Round = {}): Promise<number> => oneRun(() => run(round)),

    /**
     * Stores the entry and sends it while the traveller waits, for no longer than `patienceMs`. What
     * it has to wait for is sent with it.
     */
    async deliver(entry: E, patienceMs?: number): Promise<Delivery<A>> {
      const { client_key: key } = entry;
      let endPatience = () => {};
      const outcome = new Promise<Delivery<A>>((done) => awaited.set(key, done));
      const tell = awaited.get(key);
      try {
        await list.put(entry);
        const round = { askedAt: clock.now() };
        const end = oneRun(() => run(round, (one) => lane(one) === lane(entry))).then(
          (): Delivery<A> => ({ kind: 'waiting' }),
        );
        const letGo = new Promise<Delivery<A>>((done) => {
          if (patienceMs) endPatience = clock.after(patienceMs, () => done({ kind: 'sending' }));
        });
        return await Promise.race([outcome, end, letGo]);
      } finally {
        endPatience();
        // Written anew meanwhile, it is awaited by somebody else.
        if (awaited.get(key) === tell) awaited.delete(key);
      }
    },

    /** What this user has entered, or taken back, and the backend doesn't know. */
    async unsent(userId: number): Promise<Unsent[]> {
      const { called } = settings;
      const mine = (await list.read()).filter((one) => one.userId === userId && isWritten(one));
      return called ? mine.map((one) => (one.removeAfterSync ? 'change' : called(one))) : [];
    },

    /** When the present user's next entry is due, or null when none waits for its time. */
    async nextAttemptAt(): Promise<number | null> {
      const userId = presentUser();
      if (userId === null) return null;
      const entries = await sendable(userId);
      const dueAt = (at: number) => (isTime(at) ? clock.now() : at);
      const times: number[] = [];
      for (const entry of entries)
        if (!isBehind(entry, entries) && !(await settings.mustWait?.(entry)))
          times.push(dueAt(entry.nextAttemptAt));
      return times.length ? Math.max(dueAt(pausedUntil), Math.min(...times)) : null;
    },
  };
}

export type Outbox<E extends Waiting, A = unknown> = ReturnType<typeof outbox<E, A>>;
