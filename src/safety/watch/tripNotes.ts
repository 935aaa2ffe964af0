import { useEffect } from 'react';

import { session } from '@/core/session/session';
import { createStateStore } from '@/core/tools/createStateStore';
import { storedFamily } from '@/core/tools/stored';
import { useStore } from '@/core/tools/useStore';

/** What the phone remembers of each trip. Where it can't be stored, it holds until the app ends. */
export function tripNotes<Note>(
  key: 'open_sos:' | 'last_watchers:',
  read: (stored: unknown) => Note | null,
) {
  const stored = storedFamily<Note>({ key, read });
  /** As far as they were read. Null where there is none. */
  const known = createStateStore<Partial<Record<number, Note | null>>>({}, { name: key });
  session.onLeaving('trips', { forget: () => known.replaceState({}) });

  async function recall(tripId: number): Promise<void> {
    const note = await stored.get(`${tripId}`).catch(() => null);
    if (known.state[tripId] === undefined) known.setState({ [tripId]: note });
  }

  return {
    of: (tripId: number): Note | null => known.state[tripId] ?? null,
    recall,
    /** For views: the same, also as it changes. */
    useOf(tripId: number): Note | null {
      const note = useStore(known, (all) => all[tripId]);
      useEffect(() => void recall(tripId), [tripId]);
      return note ?? null;
    },
    async note(tripId: number, note: Note | null): Promise<void> {
      known.setState({ [tripId]: note });
      const name = `${tripId}`;
      await (note === null ? stored.remove(name) : stored.set(name, note)).catch((error) =>
        console.warn(`[WatchOverMe] Could not note "${key}":`, error),
      );
    },
  };
}
