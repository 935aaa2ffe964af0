import type { Waiting } from '@/core/outbox/outbox.types';
import type { ValueKey } from '@/core/tools/owners';
import { storedValue, type StoredValue } from '@/core/tools/stored';

type Row = Record<string, unknown> & { day_id: number };

/** The queues whose code has to load when one of them holds something. */
export const PIN_QUEUES = {
  creates: '@day_map_pin_queue',
  deletes: '@day_map_pin_delete_queue',
  photos: '@day_map_pin_photo_queue',
  dismissals: '@day_map_pin_photo_dismiss_queue',
} as const;

/**
 * Pins or photos that wait, stored under the names that older versions of the app know. They stay
 * on the phone when another account signs in: each says whose it is.
 */
export function storedQueue<E extends Waiting>(
  key: ValueKey,
  {
    read = (row) => row,
    write = (own) => own,
  }: {
    read?: (row: Row) => object;
    write?: (own: Omit<E, keyof Waiting>, key: string) => object;
  } = {},
): StoredValue<E[]> {
  const rows = storedValue<Row[]>({
    key,
    read: (stored) =>
      Array.isArray(stored) ? stored.filter((row) => Number.isFinite(row?.day_id)) : null,
  });

  const entryOf = ({ user_id, guest_id, queued_at, next_attempt_at, removed, ...row }: Row) =>
    ({
      attempts: 0,
      ...read(row),
      userId: user_id,
      guestId: guest_id,
      createdAt: queued_at ?? 0,
      nextAttemptAt: next_attempt_at ?? 0,
      ...(removed === true && { removeAfterSync: true }),
    }) as unknown as E;

  const rowOf = (entry: E): Row => {
    const {
      client_key,
      userId,
      guestId,
      createdAt,
      attempts,
      nextAttemptAt,
      removeAfterSync,
      isRenewed,
      answers,
      ...own
    } = entry;
    return {
      client_key,
      ...write(own, client_key),
      user_id: userId,
      guest_id: guestId,
      queued_at: createdAt,
      attempts,
      next_attempt_at: nextAttemptAt,
      removed: removeAfterSync,
      isRenewed,
      answers,
    } as unknown as Row;
  };

  return {
    get: async () => (await rows.get())?.map(entryOf) ?? null,
    set: (entries) => rows.set(entries.map(rowOf)),
    remove: rows.remove,
  };
}
