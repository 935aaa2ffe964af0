import { session } from '@/core/session/session';
import { createStateStore } from '@/core/tools/createStateStore';
import { seriesByKey } from '@/core/tools/series';
import { storedFamily } from '@/core/tools/stored';

import {
  NO_NOTES,
  pendingList,
  type PendingModifications,
  readPendingModifications,
} from './pendingNotes';

const stored = storedFamily<PendingModifications>({
  key: 'pending_modifications_',
  read: readPendingModifications,
});
const inOrder = seriesByKey();
/** The notes of the trips that were looked at, by preference id. */
const store = createStateStore<Record<string, PendingModifications>>({}, { name: 'pendingNotes' });

session.onLeaving('trips', { forget: () => store.replaceState({}) });

async function read(id: string): Promise<PendingModifications> {
  const known = store.getState()[id] ?? (await stored.get(id).catch(() => null)) ?? NO_NOTES;
  store.setState({ [id]: known });
  return known;
}

/** A change waits for the read and for the changes before it, so that none is lost. */
export const pendingNotes = {
  subscribe: store.subscribe,
  of: (id: number): PendingModifications | undefined => store.getState()[id],
  load: (id: number): Promise<unknown> => inOrder(String(id), () => read(String(id))),
  change: (
    id: number,
    next: (notes: PendingModifications) => PendingModifications,
  ): Promise<void> =>
    inOrder(String(id), async () => {
      const notes = next(await read(String(id)));
      store.setState({ [id]: notes });
      // Without room on the phone the notes last as long as the app runs.
      await (
        pendingList(notes).length ? stored.set(String(id), notes) : stored.remove(String(id))
      ).catch(() => undefined);
    }),
  clear: (id: number): Promise<void> => pendingNotes.change(id, () => NO_NOTES),
};
