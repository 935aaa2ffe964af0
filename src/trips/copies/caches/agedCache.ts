import { clock } from '@/platform/clock/clock';
import type { FamilyKey } from '@/core/tools/owners';
import { storedFamily } from '@/core/tools/stored';

interface Age {
  timestamp: number;
  version?: number;
}

/**
 * Answers of the backend that are kept for a while. Nothing here fails: what cannot be read is not
 * there, and what cannot be stored is asked for again.
 */
export function agedCache<E extends object>(key: FamilyKey, lifetime: number, version?: number) {
  const entries = storedFamily<E & Age>({
    key,
    read: (stored) => (stored && typeof stored === 'object' ? (stored as E & Age) : null),
  });
  const isFresh = (entry: Age) =>
    clock.now() - entry.timestamp < lifetime && entry.version === version;

  async function quietly<T>(what: string, fallback: T, run: () => Promise<T>): Promise<T> {
    try {
      return await run();
    } catch (error) {
      console.warn(`[${key}] Could not ${what}:`, error);
      return fallback;
    }
  }

  return {
    get: (name: string): Promise<E | null> =>
      quietly(`read ${name}`, null, async () => {
        const entry = await entries.get(name);
        if (!entry || isFresh(entry)) return entry;
        await entries.remove(name);
        return null;
      }),
    set: (name: string, entry: E): Promise<void> =>
      quietly(`save ${name}`, undefined, () =>
        entries.set(name, { ...entry, timestamp: clock.now(), version }),
      ),
    clear: (): Promise<void> => quietly('clear', undefined, entries.clear),

    /** Removes what is too old or cannot be read. Answers how many entries that were. */
    async prune(): Promise<number> {
      let removed = 0;
      await quietly('prune', undefined, async () => {
        for (const name of await entries.names()) {
          const entry = await entries.get(name);
          if (entry && isFresh(entry)) continue;
          await entries.remove(name);
          removed++;
        }
      });
      return removed;
    },
  };
}
