import { useEffect } from 'react';

import { session } from '@/core/session/session';
import { createStateStore } from '@/core/tools/createStateStore';
import { storedFamily } from '@/core/tools/stored';
import { useStore } from '@/core/tools/useStore';

const asNumber = (value: unknown) => (typeof value === 'number' ? value : null);

/** What the phone remembers of each trip. Where it can't be stored, it holds until the app ends. */
export function tripNumbers(key: 'open_sos:' | 'last_watchers:', read = asNumber) {
  const stored = storedFamily<number>({ key, read });
  /** As far as they were read. Null where there is none. */
  const known = createStateStore<Partial<Record<number, number | null>>>({}, { name: key });
  session.onLeaving('trips', { forget: () => known.replaceState({}) });

  async function recall(tripId: number): Promise<void> {
    const number = await stored.get(`${tripId}`).catch(() => null);
    if (known.state[tripId] === undefined) known.setState({ [tripId]: number });
  }

  return {
    of: (tripId: number): number | null => known.state[tripId] ?? null,
    recall,
    /** For views: the same, also as it changes. */
    useOf(tripId: number): number | null {
      const number = useStore(known, (all) => all[tripId]);
      useEffect(() => void recall(tripId), [tripId]);
      return number ?? null;
    },
    async note(tripId: number, number: number | null): Promise<void> {
      known.setState({ [tripId]: number });
      const name = `${tripId}`;
      await (number === null ? stored.remove(name) : stored.set(name, number)).catch((error) =>
        console.warn(`[WatchOverMe] Could not note "${key}":`, error),
      );
    },
  };
}
