import { clock } from '@/platform/clock/clock';
import { offlineMaps } from '@/platform/map/offlineMaps';
import type { PackStatus } from '@/platform/map/offlineMaps.types';

import { mapStyleUrl } from './mapStyle';
import { abortError, downloadRegion, isAbort } from './downloadRegion';
import type { MapPackRecord } from './mapPackRecord';
import { deletePacksOfTrip } from './nativePacks';
import { getStoredStyle, saveStyle } from './offlineStyles';
import { packIndex } from './packIndex';
import { MAP_PACK_PLAN_VERSION, planMapPackRegions, totalTiles } from './planMapPackRegions';
import type { MapPackRegion, MapPoint } from './regions';

export const OFFLINE_MAPS_UNSUPPORTED = 'OfflineMapsUnsupportedError';

export interface TripMapPoints {
  stops: readonly MapPoint[];
  days?: readonly (readonly MapPoint[])[];
}

export interface MapPackProgress {
  /** 0 to 100, never falling. */
  percentage: number;
  /** Of the pack that is on its way. */
  completedResources: number;
  totalResources: number;
  /** Bytes. */
  completedSize: number;
}

const newRecord = (tripId: number, regions: MapPackRegion[]): MapPackRecord => ({
  tripId,
  packName: `trip_${tripId}`,
  bounds: regions[0].bounds,
  minZoom: 0,
  maxZoom: Math.max(...regions.map(({ maxZoom }) => maxZoom)),
  downloadedAt: clock.now(),
  size: 0,
  status: 'downloading',
  progress: 0,
  planVersion: MAP_PACK_PLAN_VERSION,
  regions,
  packIds: [],
});

/** Replaces the map of a trip once the new one is whole. Only one may run at a time. */
export async function downloadTripMap(
  tripId: number,
  points: TripMapPoints,
  signal: AbortSignal,
  onProgress?: (progress: MapPackProgress) => void,
): Promise<MapPackRecord> {
  const maps = offlineMaps;
  if (!maps)
    throw Object.assign(new Error('This phone cannot keep maps'), {
      name: OFFLINE_MAPS_UNSUPPORTED,
    });
  const regions = planMapPackRegions(points);
  if (!regions.length) throw new Error('No destinations provided');
  if (signal.aborted) throw abortError();

  const previous = await packIndex.get(tripId);
  const isWhole = previous?.status === 'complete' && !!previous.packIds?.length;
  const kept = isWhole ? previous.packIds : [];
  let record = newRecord(tripId, regions);
  if (!isWhole) await packIndex.put(record);

  async function save(change: Partial<MapPackRecord>): Promise<void> {
    record = { ...record, ...change };
    // The map that the trip has stays the one that its screens find.
    const isThere =
      isWhole && record.status !== 'complete'
        ? !!(await packIndex.get(tripId))
        : await packIndex.update(record);
    if (!isThere) throw abortError();
  }

  const total = Math.max(1, totalTiles(regions));
  let done = 0;
  function report(tiles: number, status?: PackStatus): void {
    record.progress = Math.min(100, Math.max(record.progress, ((done + tiles) / total) * 100));
    onProgress?.({
      percentage: record.progress,
      completedResources: status?.completedResourceCount ?? 0,
      totalResources: status?.requiredResourceCount ?? 0,
      completedSize: record.size + (status?.completedResourceSize ?? 0),
    });
  }

  /** The letters and pictures of the dark style; the tiles serve both. */
  async function saveDarkStyle(): Promise<void> {
    const region = { ...regions[0], maxZoom: 0, estimatedTiles: 1 };
    try {
      const styleUrl = mapStyleUrl('dark');
      const pack = await downloadRegion(maps!, { tripId, region, styleUrl, signal });
      await save({
        packIds: [...record.packIds, pack.id],
        size: record.size + pack.size - pack.tileSize,
      });
    } catch (error) {
      if (isAbort(error)) throw error;
      console.warn('[MapPackManager] Dark style resources not downloaded:', error);
    }
  }

  try {
    await deletePacksOfTrip(tripId, previous, kept);
    const [, hasDark] = await Promise.all([saveStyle('light'), saveStyle('dark')]);
    // Tiles alone draw nothing.
    if (!(await getStoredStyle('light'))) throw new Error('Failed to download map style');
    for (const region of regions) {
      const pack = await downloadRegion(maps, {
        tripId,
        region,
        styleUrl: mapStyleUrl('light'),
        signal,
        onProgress: (fraction, status) => report(fraction * region.estimatedTiles, status),
      });
      done += region.estimatedTiles;
      // Every pack holds the letters again; they are stored once.
      const bytes = region === regions[0] ? pack.size : pack.tileSize;
      await save({ packIds: [...record.packIds, pack.id], size: record.size + bytes });
    }
    if (hasDark) await saveDarkStyle();
    await save({ status: 'complete', completedAt: clock.now(), progress: 100 });
    await deletePacksOfTrip(tripId, previous, record.packIds);
    report(0);
    return record;
  } catch (error) {
    console.warn('[MapPackManager] Map download failed:', error);
    const isKept = isWhole && !!(await packIndex.get(tripId));
    await deletePacksOfTrip(tripId, record, isKept ? kept : []);
    if (isKept) throw error;
    const errorMessage = (error as Error | null)?.message || 'Failed to download map';
    await packIndex
      .update({ ...record, packIds: [], status: 'error', errorMessage })
      .catch(() => undefined);
    throw error;
  }
}
