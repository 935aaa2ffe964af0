import { series } from '@/core/tools/series';
import { storedValue } from '@/core/tools/stored';

import type { MapPackRecord } from './mapPackRecord';

const stored = storedValue<MapPackRecord[]>({
  key: 'offline_map_packs_index',
  read: (value) => (Array.isArray(value) ? value : null),
});

const inOrder = series();
const read = async () => (await stored.get()) ?? [];

/** The maps that the phone keeps, one record a trip. */
export const packIndex = {
  all: read,
  get: async (tripId: number): Promise<MapPackRecord | null> =>
    (await read()).find((record) => record.tripId === tripId) ?? null,

  put: (record: MapPackRecord): Promise<void> =>
    inOrder(async () => {
      const others = (await read()).filter(({ tripId }) => tripId !== record.tripId);
      await stored.set([...others, record]);
    }),

  /** Writes nothing and answers false when the trip's record is gone: its map was removed. */
  update: (record: MapPackRecord): Promise<boolean> =>
    inOrder(async () => {
      const records = await read();
      const others = records.filter(({ tripId }) => tripId !== record.tripId);
      if (others.length === records.length) return false;
      await stored.set([...others, record]);
      return true;
    }),

  remove: (tripId: number): Promise<void> =>
    inOrder(async () => {
      const records = await read();
      const left = records.filter((record) => record.tripId !== tripId);
      if (left.length < records.length) await stored.set(left);
    }),

  clear: (): Promise<void> => inOrder(stored.remove),
};
