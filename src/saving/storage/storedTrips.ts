import { session } from '@/core/session/session';
import { mapPackManager } from '@/maps/packs/mapPackManager';
import { roadGraphStore } from '@/maps/streets/streetFiles';
import { type TripRef, tripKey } from '@/records/tripAddress';
import { copiesOf } from '@/trips/copies/copiesOf';
import { imageCache } from '@/trips/copies/imageCache';
import { listedTrips } from '@/trips/copies/listedTrips';
import { saveOfflineModePreference } from '@/trips/copies/offlineMode';
import { tripCache } from '@/trips/copies/tripCache';
import { hasQueuedEdits } from '@/trips/edits/placeQueue';
import { tripPath } from '@/trips/facts/tripPath';

import { downloadManager } from '../download/downloadManager';
import { isTripDownloading } from '../download/tripDownloads';
import { mayRing } from '../mayRing';
import { forgetOfflineRun } from '../run/offlineRuns';
import type { StorageShelf, StoredTrip } from './storage.types';

const NO_DETAILS = { name: null, fromDate: null, toDate: null, dayCount: null };

/** Those that travellers can save. */
const TYPES = ['user_trip', 'trip', 'public_trip'] as const;
const refsOf = (id: number): TripRef[] => TYPES.map((type) => ({ id, type }));
const isDownloading = (id: number) => refsOf(id).some(isTripDownloading);

/** Maps and pictures are kept by the trip's id alone. */
function sumByTrip(records: readonly { tripId?: number; size?: number }[]): Map<number, number> {
  const sums = new Map<number, number>();
  for (const { tripId, size } of records)
    if (typeof tripId === 'number') sums.set(tripId, (sums.get(tripId) ?? 0) + (size || 0));
  return sums;
}

/** An account's trips wait on the phone while a guest uses it, who neither sees nor removes them. */
async function withoutOthers(saved: readonly TripRef[]): Promise<TripRef[]> {
  const userId = session.store.getState().user?.id;
  const isOwn = userId ? await copiesOf(userId) : () => true;
  const shown = await Promise.all(
    saved.map(async ({ id, type }) => {
      if (type !== 'user_trip' || isOwn({ id })) return true;
      const trip = await tripCache.getTripData({ id, type }).catch(() => null);
      return !!trip && isOwn(trip);
    }),
  );
  return saved.filter((_, i) => shown[i]);
}

/** As My Trips calls it now: a copy keeps the name in the language in which it was saved. */
async function nameNow({ id, type }: TripRef): Promise<string | null | undefined> {
  const userId = session.store.getState().user?.id;
  if (type !== 'user_trip' || !userId) return null;
  return (await listedTrips.of(userId)).find((trip) => trip.id === id)?.name;
}

async function detailsOf(trip: TripRef) {
  const record = await tripCache.getTripData(trip).catch(() => null);
  if (!record) return NO_DETAILS;
  return {
    name: (await nameNow(trip)) || record.name || record.region || null,
    fromDate: record.from_date ?? null,
    toDate: record.to_date ?? null,
    dayCount: record.no_of_days ?? null,
    path: tripPath({ ...trip, share_token: record.share_token }),
    mayRing: mayRing(trip.type, record),
    hasUnsent: hasQueuedEdits(trip),
  };
}

/** Those that several saved trips show: they stay when one of these goes. */
async function sharedPictures(saved: readonly TripRef[]): Promise<Set<string>> {
  const [shown, shared] = [new Set<string>(), new Set<string>()];
  for (const trip of saved) {
    const copy = await tripCache.getTrip(trip).catch(() => null);
    copy?.imagePathMap.forEach((_path, url) => (shown.has(url) ? shared : shown).add(url));
  }
  return shared;
}

async function sizes(shared: ReadonlySet<string>) {
  const [maps, pictures, streets] = await Promise.all([
    mapPackManager.getMapPacksIndex().catch(() => []),
    imageCache.getMetadata().then(
      ({ images }) => Object.values(images),
      () => [],
    ),
    roadGraphStore.getAllRoadGraphBytes(),
  ]);
  const staying = sumByTrip(pictures.filter(({ url }) => shared.has(url)));
  return { maps: sumByTrip(maps), pictures: sumByTrip(pictures), staying, streets };
}

type Sizes = Awaited<ReturnType<typeof sizes>>;

async function savedItem(
  trip: TripRef,
  isFirst: boolean,
  { maps, pictures, staying, streets }: Sizes,
  details: boolean,
): Promise<StoredTrip> {
  const { id: tripId, type: tripType } = trip;
  const ownBytes = await tripCache.getTripSize(trip).catch(() => 0);
  const shared = isFirst ? (maps.get(tripId) ?? 0) + (pictures.get(tripId) ?? 0) : 0;
  const bytes = ownBytes + shared + (streets.get(tripKey(trip)) ?? 0);
  return {
    id: `trip:${tripKey(trip)}`,
    kind: 'trip',
    tripId,
    tripType,
    ...(details ? await detailsOf(trip) : NO_DETAILS),
    bytes,
    frees: bytes - ((isFirst && staying.get(tripId)) || 0),
    ...(isDownloading(tripId) && { busy: true }),
  };
}

/** Of trips whose copy is gone. Pictures alone are the app's to throw away. */
function leftovers(saved: readonly TripRef[], { maps, pictures, streets }: Sizes): StoredTrip[] {
  const streetsOf = (id: number) =>
    refsOf(id).reduce((sum, ref) => sum + (streets.get(tripKey(ref)) ?? 0), 0);
  const withStreets = [...streets.keys()].map((key) => Number(key.slice(key.lastIndexOf(':') + 1)));
  const ids = [...new Set([...maps.keys(), ...withStreets])];
  return ids
    .filter(
      (id) => Number.isFinite(id) && !isDownloading(id) && !saved.some((trip) => trip.id === id),
    )
    .map((tripId) => ({
      id: `trip:leftover:${tripId}`,
      kind: 'trip',
      tripId,
      tripType: null,
      ...NO_DETAILS,
      bytes: (maps.get(tripId) ?? 0) + (pictures.get(tripId) ?? 0) + streetsOf(tripId),
    }));
}

async function removeLeftover(id: number): Promise<void> {
  const saved = await tripCache.getAllCachedTripIds();
  // It was saved again since it was listed.
  if (isDownloading(id) || saved.some((trip) => trip.id === id)) return;
  for (const trip of refsOf(id)) await downloadManager.removeTrip(trip);
}

export const storedTrips: StorageShelf<StoredTrip> = {
  async items({ details }) {
    const saved = await tripCache.getAllCachedTripIds();
    const sized = await sizes(details ? await sharedPictures(saved) : new Set());
    const shown = await withoutOthers(saved);
    const isFirst = (trip: TripRef) => shown.find(({ id }) => id === trip.id) === trip;
    const copies = shown.map((trip) => savedItem(trip, isFirst(trip), sized, details));
    return [...(await Promise.all(copies)), ...leftovers(saved, sized)];
  },

  isBusy: ({ tripId }) => isDownloading(tripId),

  async remove({ tripId: id, tripType: type }) {
    if (!type) return removeLeftover(id);
    forgetOfflineRun({ id, type });
    await downloadManager.removeTrip({ id, type });
    await saveOfflineModePreference({ id, type }, false).catch((error) =>
      console.warn('[StorageInventory] Could not clear the offline preference:', error),
    );
  },
};
