import type { ValueKey } from '@/core/tools/owners';
import { storedValue, type StoredValue } from '@/core/tools/stored';

import type { WatchEvent } from './watchEvent';

const isEvent = (entry: Partial<WatchEvent> | null): boolean =>
  typeof entry?.client_key === 'string' &&
  [entry.userId, entry.tripId, entry.latitude, entry.longitude].every(Number.isFinite);

const unsent = { createdAt: 0, attempts: 0, nextAttemptAt: 0 };

/**
 * What the phone can't store stays in memory, and nothing here ever fails: a call for help leaves also
 * from a phone that is full.
 */
export function keptEvents(key: ValueKey): StoredValue<WatchEvent[]> {
  const stored = storedValue<WatchEvent[]>({
    key,
    read: (entries) =>
      Array.isArray(entries)
        ? entries.filter(isEvent).map((entry) => ({ ...unsent, ...entry }))
        : null,
  });
  /** Newer than what is stored. */
  let held: WatchEvent[] | null = null;
  /** What can't be read now must not be written over. */
  let isUnread = false;

  async function keep(events: WatchEvent[], store: () => Promise<void>): Promise<void> {
    held = events;
    if (isUnread) return;
    try {
      await store();
      held = null;
    } catch (error) {
      console.warn('[WatchOverMeQueue] Failed to persist queue:', error);
    }
  }

  return {
    async get() {
      if (held && !isUnread) return held;
      try {
        const known = (await stored.get()) ?? [];
        isUnread = false;
        if (held) held = [...known, ...held];
        return held ?? known;
      } catch (error) {
        console.warn('[WatchOverMeQueue] Failed to read queue:', error);
        isUnread = true;
        return held ?? [];
      }
    },
    set: (events) => keep(events, () => stored.set(events)),
    remove: () => keep([], stored.remove),
  };
}
