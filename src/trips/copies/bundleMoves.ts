/*
 * Brings saved trips from the key-value store into files, one by one through `move` or all through
 * `moveAll`. Both share the record of what is under way and what has failed, so a trip is not
 * moved twice at once nor tried again before `forget`. The `step` handed in runs each change.
 */
import { tripKey, type TripRef } from '@/records/tripAddress';

import { listCopies, readBundleFile, readCopyText, removeCopy } from './bundleStorage';
import { offlineTripStore } from './offlineTripStore';
import { parseBundle } from './tripBundle';

/** Moves trips that an older version of the app saved under keys into files, each once. */
export function bundleMoves(step: <T>(change: () => Promise<T>) => Promise<T>) {
  const underWay = new Map<string, Promise<boolean>>();
  const failed = new Set<string>();
  let pass: Promise<void> | null = null;

  async function toFile(trip: TripRef): Promise<boolean> {
    const text = await readCopyText(trip);
    if (text === null) return true;
    const copy = parseBundle(text);
    const file = (await readBundleFile(trip))?.bundle;
    // Neither text can be read: the key stays, and the trip counts as failed.
    if (!copy && !file) return false;
    // The newer version wins, and a missing one counts as 0. A copy at 5 replaces a file at 4; at
    // 4 and 4 the file stays.
    if (copy && (!file || (file.version ?? 0) < (copy.version ?? 0)))
      await offlineTripStore.write(trip, text);
    // Comes after the write, so that a write that throws leaves the key in place.
    await removeCopy(trip);
    return true;
  }

  /** Answers whether the key is gone. */
  function move(trip: TripRef): Promise<boolean> {
    const name = tripKey(trip);
    const running = underWay.get(name);
    if (running) return running;
    if (!offlineTripStore.isAvailable() || failed.has(name)) return Promise.resolve(false);
    const run = step(() => toFile(trip))
      .catch((error) => {
        console.warn(`[TripCache] ${name} stays in the key-value store:`, error);
        return false;
      })
      .then((gone) => {
        if (!gone) failed.add(name);
        underWay.delete(name);
        return gone;
      });
    underWay.set(name, run);
    return run;
  }

  async function moveAll(): Promise<void> {
    try {
      const copies = await listCopies();
      let moved = 0;
      for (const trip of copies) if (await move(trip)) moved++;
      if (copies.length)
        console.log(`[TripCache] Moved ${moved} of ${copies.length} offline trips into files`);
    } catch (error) {
      console.warn('[TripCache] Moving offline trips into files failed:', error);
    }
  }

  return {
    move,
    moveAll: (): Promise<void> => (pass ??= moveAll().finally(() => (pass = null))),
    /** Lets copies that could not be moved be tried again. */
    forget: () => failed.clear(),
  };
}
