import { storedFamily } from '@/core/tools/stored';
import { kv } from '@/platform/kv';

import { offlineTripStore, type TripReference } from './offlineTripStore';
import { BEGINS_WITHOUT_ORDER, bundleText, parseBundle, type StoredBundle } from './tripBundle';

/**
 * Where the text of a saved trip lies: in its file, or under a key on phones without a document
 * directory and where an older version of the app has left it.
 */
const PREFIX = 'offline_bundle:';
const copies = storedFamily({ key: PREFIX, owner: 'trip', read: (stored) => stored });

export interface FoundBundle {
  bundle: StoredBundle;
  sizeBytes: number;
}

export const copyName = (tripType: string, tripId: number): string => `${tripType}:${tripId}`;

export const readCopyText = (name: string): Promise<string | null> => kv.get(PREFIX + name);
export const removeCopy = (name: string): Promise<void> => copies.remove(name);
export const removeAllCopies = (): Promise<void> => copies.clear();

export async function listCopies(): Promise<TripReference[]> {
  return (await copies.names()).flatMap((name) => {
    const [tripType, tripId] = name.split(':');
    return /^\d+$/.test(tripId) ? [{ tripType, tripId: Number(tripId) }] : [];
  });
}

export async function readBundleFile(
  tripType: string,
  tripId: number,
): Promise<FoundBundle | null> {
  const file = await offlineTripStore.read(tripType, tripId);
  if (!file) return null;
  const bundle = parseBundle(file.json);
  if (bundle) return { bundle, sizeBytes: file.sizeBytes };
  console.warn(
    `[TripCache] The file of ${tripType} ${tripId} cannot be read: trying its key-value copy`,
  );
  return null;
}

export async function readBundleCopy(
  tripType: string,
  tripId: number,
): Promise<FoundBundle | null> {
  const text = await readCopyText(copyName(tripType, tripId));
  const bundle = text === null ? null : parseBundle(text);
  return bundle && { bundle, sizeBytes: new TextEncoder().encode(text as string).length };
}

/** Whether the copy holds an order of stops that must outlive it. Reads only how its text begins. */
export const mayHoldOwnOrder = async (tripType: string, tripId: number): Promise<boolean> =>
  (await offlineTripStore.readStart(tripType, tripId, BEGINS_WITHOUT_ORDER.length)) !==
  BEGINS_WITHOUT_ORDER;

/** Only inside a step of the trip cache, which lets no other write run beside it. */
export async function writeBundle(
  tripType: string,
  tripId: number,
  bundle: StoredBundle,
): Promise<void> {
  const name = copyName(tripType, tripId);
  if (!offlineTripStore.isAvailable()) return copies.set(name, bundle);
  await offlineTripStore.write(tripType, tripId, bundleText(bundle));
  // Readers prefer the file, so that a copy that stays does no harm.
  await removeCopy(name).catch((error) =>
    console.warn(`[TripCache] Could not remove ${PREFIX}${name}:`, error),
  );
}
