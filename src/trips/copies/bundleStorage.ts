import { storedFamily } from '@/core/tools/stored';
import type { TripKind } from '@/records/trip';
import { tripKey, type TripRef } from '@/records/tripAddress';

import { offlineTripStore } from './offlineTripStore';
import { BEGINS_UNCHANGED, bundleText, parseBundle, type StoredBundle } from './tripBundle';

/**
 * Where the text of a saved trip lies: in its file, or under a key on phones without a document
 * directory and where an older version of the app has left it.
 */
const copies = storedFamily({ key: 'offline_bundle:', read: (stored) => stored });

export interface FoundBundle {
  bundle: StoredBundle;
  sizeBytes: number;
}

export const readCopyText = (trip: TripRef): Promise<string | null> => copies.text(tripKey(trip));
export const removeCopy = (trip: TripRef): Promise<void> => copies.remove(tripKey(trip));
export const removeAllCopies = (): Promise<void> => copies.clear();

export async function listCopies(): Promise<TripRef[]> {
  return (await copies.names()).flatMap((name) => {
    const [type, id] = name.split(':');
    return /^\d+$/.test(id) ? [{ id: Number(id), type: type as TripKind }] : [];
  });
}

export async function readBundleFile(trip: TripRef): Promise<FoundBundle | null> {
  const file = await offlineTripStore.read(trip);
  if (!file) return null;
  const bundle = parseBundle(file.json);
  if (bundle) return { bundle, sizeBytes: file.sizeBytes };
  console.warn(
    `[TripCache] The file of ${tripKey(trip)} cannot be read: trying its key-value copy`,
  );
  return null;
}

export async function readBundleCopy(trip: TripRef): Promise<FoundBundle | null> {
  const text = await readCopyText(trip);
  const bundle = text === null ? null : parseBundle(text);
  return bundle && { bundle, sizeBytes: new TextEncoder().encode(text as string).length };
}

/** Whether days of the copy may have changed since it was saved. Reads only how its text begins. */
export const mayHaveChanged = async (trip: TripRef): Promise<boolean> =>
  (await offlineTripStore.readStart(trip, BEGINS_UNCHANGED.length)) !== BEGINS_UNCHANGED;

/** Only inside a step of the trip cache, which lets no other write run beside it. */
export async function writeBundle(trip: TripRef, bundle: StoredBundle): Promise<void> {
  if (!offlineTripStore.isAvailable()) return copies.set(tripKey(trip), bundle);
  await offlineTripStore.write(trip, bundleText(bundle));
  // Readers prefer the file, so that a copy that stays does no harm.
  await removeCopy(trip).catch((error) =>
    console.warn(`[TripCache] Could not remove the key of ${tripKey(trip)}:`, error),
  );
}
