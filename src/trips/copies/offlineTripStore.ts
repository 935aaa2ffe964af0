import { folder } from '@/core/tools/folder';
import { files } from '@/platform/files/files';
import type { TripKind } from '@/records/trip';
import { tripKey, type TripRef } from '@/records/tripAddress';

import { settleAll } from '@/core/tools/settleAll';

/**
 * One text file a saved trip. A text is written beside the old one, read back, and only then takes
 * its place, so that the app can be killed at any moment and finds the old or the new one whole.
 */
interface TripFile {
  json: string;
  sizeBytes: number;
}

const directory = () => `${folder('documents/offline_trips')}/`;
const isAvailable = (): boolean => !!folder('documents/offline_trips');

/**
 * The type may come from a link: one that is no plain word never becomes part of a path. The move of
 * a file onto another first deletes the other on Android, so the new text waits under ".new", which
 * holds whole texts only, while that happens.
 */
function pathsOf({ id, type }: TripRef) {
  if (!isAvailable() || !/^[\w-]+$/.test(type) || !/^\d+$/.test(String(id))) return null;
  const bundle = `${directory()}${type}_${id}.json`;
  return { bundle, written: `${bundle}.new`, temporary: `${bundle}.tmp` };
}

/** Looks at the file's own name last too: a write beside may have finished between the looks. */
async function find<T>(
  trip: TripRef,
  take: (path: string, size: number) => Promise<T>,
): Promise<T | null> {
  const paths = pathsOf(trip);
  let failure: unknown;
  for (const path of paths ? [paths.bundle, paths.written, paths.bundle] : []) {
    try {
      const { exists, size } = await files.info(path);
      if (exists) return await take(path, size);
    } catch (error) {
      failure = error;
    }
  }
  if (failure) console.warn(`[OfflineTripStore] Could not read ${tripKey(trip)}:`, failure);
  return null;
}

export const offlineTripStore = {
  isAvailable,

  read: (trip: TripRef): Promise<TripFile | null> =>
    find(trip, async (path, size) => ({
      json: await files.readText(path),
      sizeBytes: size,
    })),

  /** The first characters of a text that begins with plain letters and signs. */
  readStart: (trip: TripRef, length: number): Promise<string | null> =>
    find(trip, async (path) => {
      for await (const bytes of files.chunks(path, length)) return String.fromCharCode(...bytes);
      return '';
    }),

  size: (trip: TripRef): Promise<number | null> => find(trip, async (_path, size) => size),

  /** Runs alone: its caller lets no other write or removal run beside it. */
  async write(trip: TripRef, text: string): Promise<void> {
    if (!isAvailable()) throw new Error('Offline trip files need a document directory');
    const paths = pathsOf(trip);
    if (!paths) throw new Error('A trip of this type or id cannot be saved');
    const { bundle, written, temporary } = paths;

    await files.makeDirectory(directory());
    // Left by a write that was killed. It must not be in the way of the next one.
    if ((await files.info(written)).exists) await files.move(written, bundle);
    try {
      await files.write(temporary, text);
      if ((await files.readText(temporary)) !== text)
        throw new Error(`Offline trip file ${tripKey(trip)} did not verify after writing`);
      await files.move(temporary, written);
    } catch (error) {
      await files.remove(temporary).catch(() => undefined);
      throw error;
    }
    await files.move(written, bundle);
  },

  async remove(trip: TripRef): Promise<void> {
    const paths = pathsOf(trip);
    if (!paths) return;
    const { written, temporary, bundle } = paths;
    await settleAll([written, temporary, bundle].map((path) => files.remove(path)));
  },

  async list(): Promise<TripRef[]> {
    try {
      if (!isAvailable() || !(await files.info(directory())).exists) return [];
      const found = new Map<string, TripRef>();
      for (const name of await files.list(directory())) {
        const parts = /^([\w-]+)_(\d+)\.json(\.new)?$/.exec(name);
        if (!parts) continue;
        const trip = { id: Number(parts[2]), type: parts[1] as TripKind };
        found.set(tripKey(trip), trip);
      }
      return [...found.values()];
    } catch (error) {
      console.warn('[OfflineTripStore] Could not list offline trips:', error);
      return [];
    }
  },

  async clear(): Promise<void> {
    if (isAvailable()) await files.remove(directory());
  },
};
