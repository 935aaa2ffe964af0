import { series } from '../tools/series';

import type { OutboxSettings, Waiting } from './outbox.types';

type ListSettings<E extends Waiting> = Pick<
  OutboxSettings<E, never>,
  'name' | 'stored' | 'follows' | 'undo' | 'dropped'
>;

/** What waits in an outbox, as it is stored. What is read for a screen waits for no change. */
export function waitingList<E extends Waiting>(settings: ListSettings<E>) {
  const { name, stored } = settings;
  const inTurn = series();

  const read = async (): Promise<E[]> => (await stored.get()) ?? [];
  const write = (entries: E[]) => (entries.length ? stored.set(entries) : stored.remove());

  /** Each change reads what the one before has written; a read that fails changes nothing. */
  const change = <T>(rule: (entries: E[]) => readonly [E[], T] | Promise<readonly [E[], T]>) =>
    inTurn(async () => {
      const before = await read();
      const [after, result] = await rule(before);
      if (after !== before) await write(after);
      return result;
    });

  /** Answers those that were there. */
  async function remove(isMeant: (entry: E) => boolean, leaves: (entry: E) => E[]): Promise<E[]> {
    const gone = await change((entries) => {
      const meant = entries.filter(isMeant);
      const left = entries.flatMap((entry) => (meant.includes(entry) ? leaves(entry) : [entry]));
      return [meant.length ? left : entries, meant];
    });
    await clean(gone);
    return gone;
  }

  async function clean(gone: E[]): Promise<void> {
    for (const entry of gone)
      await Promise.resolve(settings.dropped?.(entry)).catch((error) =>
        console.warn(`[${name}] Something of a dropped entry is left:`, error),
      );
  }

  return {
    read,
    change,

    edit: (key: string, rule: (entry: E) => E): Promise<E | null> =>
      change((entries) => {
        const before = entries.find(({ client_key }) => client_key === key);
        if (!before) return [entries, null];
        const next = rule(before);
        return [entries.map((entry) => (entry === before ? next : entry)), next];
      }),

    /** Appends. One with the same key takes the place of the former, which may have arrived. */
    put: (...added: E[]): Promise<void> =>
      change((entries) => {
        const left = new Map(added.map((entry) => [entry.client_key, entry]));
        const replaced = entries.map((before) => {
          const next = left.get(before.client_key);
          if (!next) return before;
          left.delete(before.client_key);
          const { attempts, answers, nextAttemptAt } = before;
          return { ...next, attempts, answers, nextAttemptAt, isRenewed: true };
        });
        return [[...replaced, ...left.values()], undefined];
      }),

    /** What was tried before stays, hidden, until the backend has undone it. */
    takeBack: (isMeant: (entry: E) => boolean): Promise<E[]> =>
      remove(
        (entry) => !entry.removeAfterSync && isMeant(entry),
        (entry) => (entry.attempts && settings.undo ? [{ ...entry, removeAfterSync: true }] : []),
      ),

    /** What will never be sent: its user has signed out, or its trip is gone. */
    discard: (isMeant: (entry: E) => boolean): Promise<E[]> => remove(isMeant, () => []),

    /** A guest's entries become those of the account that takes the guest's trips over. */
    handOver: (from: number, to: number): Promise<void> =>
      change((entries) => [
        entries.map((entry) =>
          entry.userId === from ? { ...entry, userId: to, guestId: from } : entry,
        ),
        undefined,
      ]),

    /**
     * Takes an entry out that the backend has answered, once `follow` has written down what became of
     * it; what that answers takes its place. With a refused one those go that are nothing without it.
     * Answers them all, and none where it was changed or taken back on its way: then it goes again.
     */
    async settle(
      { client_key: key, removeAfterSync }: E,
      follow: (now: E) => Promise<E[] | void> | undefined,
      { isRefused = false } = {},
    ): Promise<E[]> {
      let isReplaced = false;
      const gone = await change(async (entries) => {
        const now = entries.find(({ client_key }) => client_key === key);
        if (!now || now.isRenewed || now.removeAfterSync !== removeAfterSync) return [entries, []];
        const next = await Promise.resolve(follow(now)).catch((error) => {
          console.warn(`[${name}] What became of an entry could not be written down:`, error);
        });
        isReplaced = !!next?.length;
        const leaving = [now];
        const isLost = (entry: E) =>
          leaving.some(({ client_key }) => client_key === settings.follows?.(entry));
        if (isRefused) for (const entry of entries) if (isLost(entry)) leaving.push(entry);
        const left = entries.flatMap((entry) => {
          if (entry === now) return next ?? [];
          return leaving.includes(entry) ? [] : [entry];
        });
        return [left, leaving];
      });
      if (isRefused) await clean(gone.slice(isReplaced ? 1 : 0));
      return gone;
    },
  };
}
