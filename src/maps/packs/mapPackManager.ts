import { series } from '@/core/tools/series';
import { offlineMaps } from '@/platform/map/offlineMaps';
import type { TripRef } from '@/records/tripAddress';

import { mapStyleUrl } from './mapStyle';
import { directionsCacheManager } from '../legs/directionsCacheManager';
import { downloadRegion } from './downloadRegion';
import { downloadTripMap, type MapPackProgress, type TripMapPoints } from './downloadTripMap';
import type { MapPackRecord } from './mapPackRecord';
import { deletePacks, deletePacksOfTrip } from './nativePacks';
import { getStoredStyle } from './offlineStyles';
import { pointTopUpRegion, storedRegions } from './packCoverage';
import { packIndex } from './packIndex';
import type { MapPoint } from './regions';

interface MapPackOptions {
  signal?: AbortSignal;
  onProgress?: (progress: MapPackProgress) => void;
}

/** Maps are kept by the trip's id alone: a trip and its public link share one. */
type MappedTrip = Pick<TripRef, 'id'>;

/** Downloads of all trips share the network and the map engine: one at a time. */
const inTurn = series();
const running = new Map<number, { result: Promise<MapPackRecord>; stop: () => void }>();

function stopDownload(tripId: number): void {
  running.get(tripId)?.stop();
  // Who asks again now wants a new map, not the end of this one.
  running.delete(tripId);
}

async function topUp(
  { id: tripId }: MappedTrip,
  point: MapPoint,
): Promise<'missing' | 'covered' | 'added'> {
  const record = await packIndex.get(tripId);
  if (!offlineMaps || record?.status !== 'complete') return 'missing';
  const region = pointTopUpRegion(storedRegions(record), point);
  if (!region) return 'covered';
  const styleUrl = mapStyleUrl('light');
  const pack = await downloadRegion(offlineMaps, { tripId, region, styleUrl });
  const now = await packIndex.get(tripId);
  const isAdded =
    now?.status === 'complete' &&
    (await packIndex.update({
      ...now,
      regions: [...(now.regions ?? []), region],
      packIds: [...(now.packIds ?? []), pack.id],
      size: (now.size ?? 0) + pack.tileSize,
    }));
  if (isAdded) return 'added';
  // The map was removed meanwhile.
  await offlineMaps.deletePack(pack.id).catch(() => undefined);
  return 'missing';
}

/** The maps of trips for the time without a network. */
export const mapPackManager = {
  /** A second call for a trip whose map is on its way answers the first one's result. */
  downloadMapPack(
    { id: tripId }: MappedTrip,
    points: TripMapPoints,
    { signal, onProgress }: MapPackOptions = {},
  ): Promise<MapPackRecord> {
    const known = running.get(tripId);
    if (known) return known.result;
    const stopper = new AbortController();
    const stop = () => stopper.abort();
    if (signal?.aborted) stop();
    signal?.addEventListener('abort', stop);
    const result = inTurn(() =>
      downloadTripMap(tripId, points, stopper.signal, onProgress),
    ).finally(() => {
      signal?.removeEventListener('abort', stop);
      if (running.get(tripId)?.result === result) running.delete(tripId);
    });
    running.set(tripId, { result, stop });
    return result;
  },

  /** Adds the streets round a new place to the trip's map. */
  topUpAround: (trip: MappedTrip, point: MapPoint) => inTurn(() => topUp(trip, point)),

  /** For a map without a network: null unless the whole map of the trip is there. */
  async getCachedStyle(trip: MappedTrip, isDark = false): Promise<object | null> {
    const record = await packIndex.get(trip.id);
    if (!offlineMaps || record?.status !== 'complete') return null;
    const ownStyle = isDark ? record.styleJSONDark : (record.styleJSONLight ?? record.styleJSON);
    const style = (await getStoredStyle(isDark ? 'dark' : 'light')) ?? ownStyle;
    return style ? offlineMaps.readable(style) : null;
  },

  getMapPacksIndex: packIndex.all,
  getMapPack: ({ id }: MappedTrip): Promise<MapPackRecord | null> => packIndex.get(id),
  hasMapPack: async ({ id }: MappedTrip): Promise<boolean> =>
    (await packIndex.get(id))?.status === 'complete',
  getTotalSize: async (): Promise<number> =>
    (await packIndex.all()).reduce((sum, { size }) => sum + (size || 0), 0),

  /** With the lines of the trip's routes. */
  async deleteMapPack(trip: MappedTrip): Promise<void> {
    stopDownload(trip.id);
    const record = await packIndex.get(trip.id);
    await packIndex.remove(trip.id);
    await deletePacksOfTrip(trip.id, record);
    await directionsCacheManager.clearTripCachedSegments(trip);
  },

  async clearAll(): Promise<void> {
    [...running.keys()].forEach(stopDownload);
    await packIndex.clear();
    await deletePacks(() => true);
    await directionsCacheManager.clearAllCachedSegments();
  },
};
