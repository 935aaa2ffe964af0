/*
 * Keeps pictures as files together with a stored index that maps addresses to paths, sizes, times
 * and owning trips. A lookup checks the index, then where the file lies now; a miss is downloaded,
 * or copied to the lasting folder when a trip needs what a screen fetched, and then entered in the
 * index. Changes of the index go one after another through `step`, while `underWay` joins requests
 * for the same address. When the total passes the limit, pruning looks for the longest unused
 * pictures that belong to no saved trip.
 */
import { clock } from '@/platform/clock/clock';
import { series } from '@/core/tools/series';
import { storedValue } from '@/core/tools/stored';
import { files } from '@/platform/files/files';

import { downloadPicture } from './downloadPicture';
import {
  copyPicture,
  findPictures,
  isKept,
  placeFor,
  removeAllPictures,
  removePicture,
} from './pictureFiles';
import { tripCache } from './tripCache';

export interface ImageCacheEntry {
  url: string;
  localPath: string;
  size: number;
  /**
   * Also the mark of one download: a late note about a missing file drops the entry only if this
   * has not changed.
   */
  downloadedAt: number;
  lastAccessedAt: number;
  /** The trip that had it downloaded first. */
  tripId?: number;
}

export interface ImageCacheMetadata {
  images: Record<string, ImageCacheEntry>;
  /**
   * A running sum of the entries' sizes, which must change together with `images`: store adds the
   * difference and drop takes the size off.
   */
  totalSize: number;
  lastUpdated: number;
}

const LIMIT = 500 * 1_048_576;
const AFTER_PRUNE = 400 * 1_048_576;
const AT_ONCE = 5;

const stored = storedValue<ImageCacheMetadata>({
  key: 'offline_image_cache_metadata',
  read: (value) => {
    const index = value as Partial<ImageCacheMetadata> | null;
    return index?.images && typeof index.images === 'object'
      ? {
          images: index.images,
          totalSize: index.totalSize ?? 0,
          lastUpdated: index.lastUpdated ?? 0,
        }
      : null;
  },
});

// Each change reads the index as the one before wrote it. Downloads run outside.
const step = series();

const getMetadata = async (): Promise<ImageCacheMetadata> =>
  (await stored.get()) ?? { images: {}, totalSize: 0, lastUpdated: clock.now() };

const save = (index: ImageCacheMetadata) => stored.set({ ...index, lastUpdated: clock.now() });

/**
 * Changes the index in memory alone; the caller saves it, inside the same step.
 */
function drop(index: ImageCacheMetadata, entry: ImageCacheEntry): void {
  index.totalSize -= entry.size;
  delete index.images[entry.url];
}

async function deleteFile({ localPath }: ImageCacheEntry): Promise<boolean> {
  try {
    await removePicture(localPath);
    return true;
  } catch (error) {
    console.warn(`[ImageCache] Failed to delete file: ${localPath}`, error);
    return false;
  }
}

/**
 * The files of those addresses that have one. A screen waits for them: so this waits for no change
 * of the index, and notes only afterwards what was used and what is gone.
 */
async function getCachedPaths(urls: readonly string[]): Promise<Map<string, string>> {
  const now = clock.now();
  const { images } = await getMetadata();
  const known = [...new Set(urls)].filter((url) => Object.hasOwn(images, url));
  if (!known.length) return new Map();
  const pathNow = await findPictures();
  const found = new Map(
    known.flatMap((url) => {
      const path = pathNow(images[url].localPath);
      return path ? [[url, path] as const] : [];
    }),
  );
  const note = async () => {
    // Read again, since other changes may have been written after the read above.
    const index = await getMetadata();
    const entries = Object.values(index.images).filter(({ url }) => known.includes(url));
    for (const entry of entries) {
      const localPath = found.get(entry.url);
      if (localPath) Object.assign(entry, { localPath, lastAccessedAt: now });
      // It may have been downloaded again meanwhile.
      else if (entry.downloadedAt === images[entry.url].downloadedAt) drop(index, entry);
    }
    if (entries.length) await save(index);
  };
  // Queued before the answer is given: a store that follows a miss runs its step after this one
  // and finds the stale entry gone.
  void step(note).catch((error) => console.warn('[ImageCache] Could not note the use:', error));
  return found;
}

const getCachedPath = async (url: string): Promise<string | null> =>
  (await getCachedPaths([url])).get(url) ?? null;

const underWay = new Map<string, Promise<string>>();

/** `before` is the picture's file in the cache, which must not be all that a saved trip has. */
async function store(
  url: string,
  before: string | null,
  tripId?: number,
  signal?: AbortSignal,
): Promise<string> {
  const path = await placeFor(url, { keep: tripId !== undefined });
  if (before) await copyPicture(before, path);
  else await downloadPicture(url, path, signal);
  const total = await step(async () => {
    const index = await getMetadata();
    const now = clock.now();
    // A removal or clearAll may have run between the download and this step; an entry without a
    // file must not get in.
    const { exists, size } = await files.info(path);
    if (!exists) throw new Error('The image was removed while it was downloaded');
    const known = index.images[url];
    // A known picture counts by its difference: one of 10 bytes that is copied for a trip adds 10
    // - 10 = 0.
    index.totalSize += size - (known?.size ?? 0);
    index.images[url] = {
      url,
      localPath: path,
      size,
      downloadedAt: now,
      lastAccessedAt: now,
      tripId: known?.tripId ?? tripId,
    };
    await save(index);
    return index.totalSize;
  });
  // Outside the step above: pruneCache queues a step of its own, and waiting for it in there would
  // never end.
  if (total > LIMIT) await imageCache.pruneCache();
  return path;
}

/** Pictures as files, so that a saved trip shows them without a network. */
export const imageCache = {
  getMetadata,
  getCachedPath,
  getCachedPaths,

  async cacheImage(url: string, tripId?: number, signal?: AbortSignal): Promise<string> {
    const running = underWay.get(url);
    if (running) {
      const path = await running;
      // A screen may have fetched it for itself, to where the phone throws things away.
      if (isKept(path) || tripId === undefined) return path;
      // `running` settles after its entry in underWay is removed, so this call starts anew and, if
      // the passing file is still there, copies it without a download.
      return imageCache.cacheImage(url, tripId, signal);
    }
    const run = getCachedPath(url)
      .then((path) =>
        path && (isKept(path) || tripId === undefined) ? path : store(url, path, tripId, signal),
      )
      .finally(() => underWay.delete(url));
    // Set with no await since the look at underWay, so two callers cannot both start. A failure
    // clears the entry too, and the next call tries again.
    underWay.set(url, run);
    return run;
  },

  /** Answers the files by address. Pictures that fail are left out. */
  async cacheImages(
    urls: readonly string[],
    tripId: number,
    onProgress?: (done: number, total: number) => void,
    signal?: AbortSignal,
    onFailed?: (error: unknown) => void,
  ): Promise<Map<string, string>> {
    const cached = new Map<string, string>();
    let done = 0;
    // A cancel is looked at between groups of five: 12 addresses go as 5, 5 and 2.
    for (let at = 0; at < urls.length && !signal?.aborted; at += AT_ONCE)
      await Promise.all(
        urls.slice(at, at + AT_ONCE).map(async (url) => {
          try {
            cached.set(url, await imageCache.cacheImage(url, tripId, signal));
          } catch (error) {
            if (signal?.aborted) return;
            console.warn(`[ImageCache] Failed to cache image: ${url}`, error);
            onFailed?.(error);
          }
          onProgress?.(++done, urls.length);
        }),
      );
    return cached;
  },

  removeImages: (urls: readonly string[]): Promise<void> =>
    step(async () => {
      const index = await getMetadata();
      // A file that cannot be deleted keeps its entry, so its size still counts and a later call
      // can try again.
      for (const entry of Object.values(index.images))
        if (urls.includes(entry.url) && (await deleteFile(entry))) drop(index, entry);
      await save(index);
    }),

  /** `heirs` names other trips that show a picture: it passes to them in place of being deleted. */
  removeTripImages: (tripId: number, heirs?: ReadonlyMap<string, number>): Promise<void> =>
    step(async () => {
      const index = await getMetadata();
      for (const entry of Object.values(index.images)) {
        if (entry.tripId !== tripId) continue;
        const heir = heirs?.get(entry.url);
        // Only the owner changes; file, size and times stay as they are.
        if (heir !== undefined) {
          entry.tripId = heir;
          continue;
        }
        await deleteFile(entry);
        drop(index, entry);
      }
      await save(index);
    }),

  /**
   * What belongs to a saved trip stays. Of the rest, drops what was not used for longest once it takes
   * too much room.
   */
  pruneCache: (): Promise<number> =>
    step(async () => {
      const index = await getMetadata();
      const trips = await tripCache.getAllCachedTripIds();
      const saved = new Set<number | undefined>(trips.map(({ id }) => id));
      const oldestFirst = Object.values(index.images)
        .filter(({ tripId }) => !saved.has(tripId))
        .sort((a, b) => a.lastAccessedAt - b.lastAccessedAt);
      // Pictures of saved trips are left out of the sum: with 600 MiB of theirs and 300 of others
      // the total is 900, yet nothing is dropped.
      const before = oldestFirst.reduce((sum, { size }) => sum + size, 0);
      if (before <= LIMIT) return 0;
      let left = before;
      for (const entry of oldestFirst) {
        // Looked at before each deletion: three unsaved pictures of 200 MiB go from 600 to 400 by
        // losing one, and the other two stay.
        if (left <= AFTER_PRUNE) break;
        if (!(await deleteFile(entry))) continue;
        drop(index, entry);
        left -= entry.size;
      }
      await save(index);
      return before - left;
    }),

  clearAll: (): Promise<void> =>
    step(async () => {
      try {
        await removeAllPictures();
        await stored.remove();
      } catch (error) {
        console.warn('[ImageCache] Failed to clear cache:', error);
      }
    }),

  async getTripImageStats(tripId: number): Promise<{ totalSize: number; imageCount: number }> {
    // Counts what the trip owns. A picture it shows that another trip had downloaded first is
    // counted there.
    const ofTrip = Object.values((await getMetadata()).images).filter(
      (entry) => entry.tripId === tripId,
    );
    return {
      totalSize: ofTrip.reduce((sum, { size }) => sum + (size || 0), 0),
      imageCount: ofTrip.length,
    };
  },

  async getStats(): Promise<{ totalSize: number; imageCount: number; oldestImage?: Date }> {
    const { images, totalSize } = await getMetadata();
    // Without pictures oldestImage is left out, as Math.min of nothing is Infinity and would give
    // an invalid date.
    const times = Object.values(images).map(({ downloadedAt }) => downloadedAt);
    return {
      totalSize,
      imageCount: times.length,
      ...(times.length && { oldestImage: new Date(Math.min(...times)) }),
    };
  },
};
