import { failureOf } from '../client/failure';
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

const withoutMark = <E extends Waiting>(entry: E) => !entry.removeAfterSync;

/**
 * Changes that wait on the phone until the backend has them. An entry is stored before it is sent,
 * and goes only when the backend has answered; whatever happens in between, it is sent again.
 */
export function outbox<E extends Waiting, A = unknown>(settings: OutboxSettings<E, A>) {
  const { name, stored, lane, longestWaitMs = LONGEST_WAIT_MS } = settings;
  const { read, change, edit, settle } = waitingList(name, stored);
  const oneRun = series();
  const isTime = (at: number, now = clock.now()) => isDue(at, now, longestWaitMs);
  const isWritten = (entry: E) => !withoutMark(entry) || !settings.isDraft?.(entry);
  const awaited = new Map<string, (delivery: Delivery<A>) => void>();
  /** Those that were put anew while they were on their way. */
  const renewed = new Set<string>();
  /** Until then an entry rests also when it is asked for: several rooms hear of a network that is back. */
  const restsUntil = new Map<string, number>();
  let pausedUntil = 0;

  /** What this user's session may send, the oldest first. */
  const sendable = async (userId: number): Promise<E[]> =>
    (await read()).filter((entry) => (entry.userId ?? userId) === userId && isWritten(entry));

  /** Whether an older one has to leave first. At the last chance it would be lost with those of its lane. */
  function isBehind(entry: E, entries: E[], last = false): boolean {
    const leader = settings.follows?.(entry);
    const letsPass = (older: E) =>
      last ||
      lane(older) !== lane(entry) ||
      (isStuck(older) && (settings.areApart || !withoutMark(older)));
    return entries
      .slice(0, entries.indexOf(entry))
      .some((older) => older.client_key === leader || !letsPass(older));
  }

  const clean = async (entries: E[]): Promise<void> => {
    for (const entry of entries)
      await Promise.resolve(settings.dropped?.(entry)).catch((error) =>
        console.warn(`[${name}] Something of a dropped entry is left:`, error),
      );
  };

  function refuses(error: unknown, entry: E): boolean {
    return (settings.isRefusal ?? isRefusal)(error, entry);
  }

  /** Answers under which key it waits on. */
  async function tryLater(entry: E, error: unknown): Promise<string> {
    const { wait = (attempts) => backoffMs(attempts) } = settings;
    const nextAttemptAt = clock.now() + Math.min(wait(entry.attempts, error), longestWaitMs);
    console.warn(`[${name}] An entry is tried again later:`, error);
    if (asksForPause(error)) pausedUntil = nextAttemptAt;
    const left = await edit(entry.client_key, (before) => ({
      ...before,
      nextAttemptAt,
      ...(isAnswer(error) && { answers: (before.answers ?? 0) + 1 }),
      ...settings.retried?.(before, error),
    }));
    const { client_key: key } = left ?? entry;
    restsUntil.set(key, clock.now() + (failureOf(error).status === null ? 0 : SHORTEST_WAIT_MS));
    return key;
  }

  /** Answers whether the entry has left, and otherwise whether the others may go on. */
  async function sendOne(
    key: string,
    userId: number,
    tried: Set<string>,
  ): Promise<'done' | 'later' | 'stop'> {
    renewed.delete(key);
    const entry = await edit(key, (now) => ({ ...now, attempts: now.attempts + 1 }));
    if (!entry) return 'done';
    const tell = (delivery: Delivery<A>) => awaited.get(key)?.(delivery);
    try {
      if (entry.removeAfterSync) {
        await settings.undo?.(entry);
        await settle(key);
        return 'done';
      }
      const answer = await settings.send(entry);
      await settle(key, async (now) =>
        // Taken back or put anew while it was on its way.
        withoutMark(now) && !renewed.has(key) ? settings.sent?.(now, answer) : [now],
      );
      if (!renewed.has(key)) tell({ kind: 'sent', answer });
      return 'done';
    } catch (error) {
      // The refusal may be meant for somebody else.
      const isStillTheirs = presentUser() === userId;
      if (isStillTheirs && refuses(error, entry)) {
        // The account had no room for the guest's trips: they wait until the guest returns.
        if (entry.guestId !== undefined) {
          await edit(key, (now) => ({ ...now, userId: now.guestId, guestId: undefined }));
          return 'later';
        }
        console.warn(`[${name}] The backend has refused an entry:`, error);
        const gone = await settle(
          key,
          async (now) => (withoutMark(now) ? settings.refused?.(now, error, awaited.has(key)) : []),
          settings.follows,
        );
        await clean(gone);
        for (const { client_key } of gone) awaited.get(client_key)?.({ kind: 'refused', error });
        return 'done';
      }
      tried.add(await tryLater(entry, error));
      return stopsAll(error) ? 'stop' : 'later';
    }
  }

  /** Sends what is due, one entry at a time, and what `isAsked` for before that. Answers how many have left. */
  async function run(
    { askedAt = null, last = false }: Round,
    isAsked = (_: E) => true,
  ): Promise<number> {
    const userId = presentUser();
    const { online, hasNetwork } = network.state();
    // Nobody may have looked for a while whether a silent network lives again.
    if (userId === null || !(last ? hasNetwork : online)) return 0;
    const tried = new Set<string>();
    let done = 0;
    const hurries = (entry: E): boolean =>
      askedAt !== null &&
      askedAt >= (restsUntil.get(entry.client_key) ?? 0) &&
      isAsked(entry) &&
      (settings.mayHurry?.(entry) ?? true);
    const isReady = (entry: E): boolean => last || isTime(entry.nextAttemptAt) || hurries(entry);

    while (presentUser() === userId && (last || isTime(pausedUntil))) {
      // Read anew each time: entries come and change while others are on their way.
      const entries = await sendable(userId);
      const entry = entries.find(
        (one) => !tried.has(one.client_key) && !isBehind(one, entries, last),
      );
      if (!entry) break;
      tried.add(entry.client_key);
      if (!isReady(entry) || (await settings.mustWait?.(entry, last))) continue;
      const outcome = await sendOne(entry.client_key, userId, tried);
      if (outcome === 'stop') break;
      if (outcome === 'later') continue;
      done++;
      // What was taken back on its way is still there, and is undone at once.
      tried.delete(entry.client_key);
    }
    return done;
  }

  return {
    name,
    read,
    change,
    edit,
    send: (round: Round = {}): Promise<number> => oneRun(() => run(round)),

    /** Appends. One with the same key takes the place of the former, which may have arrived. */
    put: (...added: E[]): Promise<void> =>
      change((entries) => {
        const sameIn = (list: E[], { client_key }: E) =>
          list.find((one) => one.client_key === client_key);
        const left = entries.map((before) => {
          const next = sameIn(added, before);
          if (!next) return before;
          renewed.add(next.client_key);
          const { attempts, answers, nextAttemptAt } = before;
          return { ...next, attempts, answers, nextAttemptAt };
        });
        return [[...left, ...added.filter((entry) => !sameIn(entries, entry))], undefined];
      }),

    /**
     * Stores the entry and sends it while the traveller waits, for no longer than `patienceMs`. What
     * it has to wait for is sent with it.
     */
    async deliver(entry: E, patienceMs?: number): Promise<Delivery<A>> {
      const { client_key: key } = entry;
      let endPatience = () => {};
      const outcome = new Promise<Delivery<A>>((done) => awaited.set(key, done));
      try {
        await this.put(entry);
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
        awaited.delete(key);
      }
    },

    /**
     * Takes entries back. What was tried before stays, hidden, until the backend has undone it.
     * Answers those that were there.
     */
    async takeBack(isMeant: (entry: E) => boolean): Promise<E[]> {
      const found = await change((entries) => {
        const meant = entries.filter((entry) => withoutMark(entry) && isMeant(entry));
        const left = entries.flatMap((entry) => {
          if (!meant.includes(entry)) return [entry];
          return entry.attempts && settings.undo ? [{ ...entry, removeAfterSync: true }] : [];
        });
        return [meant.length ? left : entries, meant] as const;
      });
      await clean(found);
      return found;
    },

    /** What will never be sent: its user has signed out, or its trip is gone. */
    async discard(isMeant: (entry: E) => boolean): Promise<void> {
      const gone = await change((entries) => {
        const meant = entries.filter(isMeant);
        return [entries.filter((entry) => !meant.includes(entry)), meant] as const;
      });
      await clean(gone);
    },

    /** A guest's entries become those of the account that takes the guest's trips over. */
    handOver: (from: number, to: number): Promise<void> =>
      change((entries) => [
        entries.map((entry) =>
          entry.userId === from ? { ...entry, userId: to, guestId: from } : entry,
        ),
        undefined,
      ]),

    /** What this user has entered, or taken back, and the backend doesn't know. */
    async unsent(userId: number): Promise<Unsent[]> {
      const { called } = settings;
      const mine = (await read()).filter((entry) => entry.userId === userId && isWritten(entry));
      return called ? mine.map((entry) => (withoutMark(entry) ? called(entry) : 'change')) : [];
    },

    /** When the present user's next entry is due, or null when none waits for its time. */
    async nextAttemptAt(): Promise<number | null> {
      const userId = presentUser();
      if (userId === null) return null;
      const entries = await sendable(userId);
      const now = clock.now();
      const dueAt = (at: number) => (isTime(at, now) ? Math.min(at, now) : at);
      const times: number[] = [];
      for (const entry of entries)
        if (!isBehind(entry, entries) && !(await settings.mustWait?.(entry, false)))
          times.push(dueAt(entry.nextAttemptAt));
      return times.length ? Math.max(dueAt(pausedUntil), Math.min(...times)) : null;
    },
  };
}

export type Outbox<E extends Waiting, A = unknown> = ReturnType<typeof outbox<E, A>>;
