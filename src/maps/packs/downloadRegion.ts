import { clock } from '@/platform/clock/clock';
import type { OfflineMaps, Pack, PackStatus } from '@/platform/map/offlineMaps.types';
import { network } from '@/platform/network/network';

import { MAP_PACK_PLAN_VERSION } from './planMapPackRegions';
import type { MapPackRegion } from './regions';

const MAX_RETRIES = 3;
const INITIAL_RETRY_DELAY_MS = 2000;
const PACK_STATUS_POLL_MS = 5000;
/** Counted and not measured: while another app is in front, the phone may hold the download, too. */
const MOST_POLLS_IN_VAIN = 18;

interface RegionRequest {
  tripId: number;
  region: MapPackRegion;
  styleUrl: string;
  signal?: AbortSignal;
  /** `fraction` goes from 0 to 1. */
  onProgress?: (fraction: number, status: PackStatus) => void;
}

interface SavedPack {
  id: string;
  /** Bytes of everything in the pack, and of its tiles alone. */
  size: number;
  tileSize: number;
}

export const abortError = (): Error =>
  Object.assign(new Error('Map pack download aborted'), { name: 'AbortError' });

export const isAbort = (error: unknown): boolean => (error as Error | null)?.name === 'AbortError';

/** Ends with a network, or with the download that waits for it. */
function untilOnline(signal?: AbortSignal): Promise<void> {
  return new Promise((resolve) => {
    const look = () => {
      if (!network.state().online && !signal?.aborted) return;
      forget();
      signal?.removeEventListener('abort', look);
      resolve();
    };
    const forget = network.onChange(look);
    signal?.addEventListener('abort', look);
    look();
  });
}

/** Ends once: when the pack is whole, has stood still for too long, or is no longer wanted. */
function downloadOnce(maps: OfflineMaps, request: RegionRequest): Promise<SavedPack> {
  const { tripId, region, styleUrl, signal, onProgress } = request;
  const { kind, bounds, minZoom, maxZoom } = region;
  return new Promise((resolve, reject) => {
    let pack: Pack | null = null;
    let isWhole = false;
    let isOver = false;
    let count = -1;
    let pollsInVain = 0;
    let [size, tileSize] = [0, 0];
    let stopPolling = () => {};

    const drop = ({ id }: Pack) => void maps.deletePack(id).catch(() => undefined);

    function end(error?: unknown): void {
      if (isOver) return;
      isOver = true;
      stopPolling();
      signal?.removeEventListener('abort', abort);
      if (!error) return resolve({ id: pack!.id, size, tileSize });
      if (pack) drop(pack);
      reject(error);
    }
    const abort = () => end(abortError());

    function hear(status: PackStatus | null | undefined): void {
      if (isOver || isWhole || !status) return;
      const arrived = status.completedResourceCount || 0;
      if (arrived !== count) [count, pollsInVain] = [arrived, 0];
      size = status.completedResourceSize || size;
      tileSize = status.completedTileSize || tileSize;
      isWhole = status.state === 'complete' || status.percentage >= 100;
      onProgress?.(isWhole ? 1 : Math.min(1, (status.percentage || 0) / 100), status);
      // The engine may be done before it has told which pack it is.
      if (isWhole && pack) end();
    }

    function poll(made: Pack): void {
      // The engine goes on by itself once there is a network again.
      pollsInVain = network.state().online ? pollsInVain + 1 : 0;
      if (pollsInVain > MOST_POLLS_IN_VAIN) return end(new Error('Map download stalled'));
      made.status().then(hear, () => undefined);
    }

    if (signal?.aborted) return abort();
    signal?.addEventListener('abort', abort);
    maps
      .createPack(
        {
          mapStyle: styleUrl,
          bounds: [bounds.minLng, bounds.minLat, bounds.maxLng, bounds.maxLat],
          minZoom,
          maxZoom,
          metadata: { tripId, kind, planVersion: MAP_PACK_PLAN_VERSION },
        },
        (_, status) => hear(status),
        // One lost tile is no lost map.
        (_, { message }) => console.warn(`[MapPackManager] Tile error (${kind}):`, message),
      )
      .then((made) => {
        if (isOver) return drop(made);
        pack = made;
        if (isWhole) return end();
        stopPolling = clock.every(PACK_STATUS_POLL_MS, () => poll(made));
      }, end);
  });
}

export async function downloadRegion(
  maps: OfflineMaps,
  request: RegionRequest,
): Promise<SavedPack> {
  for (let attempt = 1; ; attempt++) {
    try {
      return await downloadOnce(maps, request);
    } catch (error) {
      if (isAbort(error)) throw error;
      if (!network.state().online) {
        await untilOnline(request.signal);
        attempt--;
        continue;
      }
      console.warn(
        `[MapPackManager] ${request.region.kind} region attempt ${attempt}/${MAX_RETRIES} failed:`,
        error,
      );
      if (attempt === MAX_RETRIES) throw error;
      await clock.wait(INITIAL_RETRY_DELAY_MS * 2 ** (attempt - 1));
    }
  }
}
