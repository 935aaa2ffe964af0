import { series } from '../tools/series';
import type { StoredValue } from '../tools/stored';

import type { Waiting } from './outbox.types';

/** The stored entries of an outbox. What is read for a screen waits for no change. */
export function waitingList<E extends Waiting>(name: string, stored: StoredValue<E[]>) {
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

  const edit = (key: string, rule: (entry: E) => E): Promise<E | null> =>
    change((entries) => {
      const before = entries.find(({ client_key }) => client_key === key);
      if (!before) return [entries, null];
      const next = rule(before);
      return [entries.map((entry) => (entry === before ? next : entry)), next];
    });

  /**
   * Takes the entry out once `follow` has written down what became of it, and with it those that are
   * nothing without it. Answers them all.
   */
  const settle = (
    key: string,
    follow?: (entry: E) => Promise<E[] | void>,
    leaderOf: (entry: E) => string | undefined = () => undefined,
  ): Promise<E[]> =>
    change(async (entries) => {
      const settled = entries.find(({ client_key }) => client_key === key);
      // It was replaced or discarded meanwhile.
      if (!settled) return [entries, []];
      const next = await Promise.resolve(follow?.(settled)).catch((error) => {
        console.warn(`[${name}] What became of an entry could not be written down:`, error);
      });
      const gone = [settled];
      for (const entry of entries)
        if (gone.some(({ client_key }) => client_key === leaderOf(entry))) gone.push(entry);
      const left = entries.flatMap((entry) => {
        if (entry === settled) return next ?? [];
        return gone.includes(entry) ? [] : [entry];
      });
      return [left, gone];
    });

  return { read, change, edit, settle };
}
