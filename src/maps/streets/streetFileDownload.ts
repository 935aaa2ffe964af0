/*
 * Brings one trip's street file to the phone: it asks the backend for a build, waits until that is
 * ready, and fetches the text unless the build already saved has the same id. Every call puts a
 * run into a shared set, where a stop from elsewhere can mark it; the caller's abort signal is
 * read through the same check. Whoever removes files must stop the runs first and remove second,
 * because the save looks at the mark once more when the disk gets to it.
 */
import { apiFetch } from '@/core/client/apiFetch';
import { apiPath } from '@/core/client/path';
import { clock } from '@/platform/clock/clock';

import { BUILD_SHARE, requestRoadGraph, waitUntilBuilt } from './streetFileBuild';
import { streetFileDisk } from './streetFileDisk';
import { streetKeyOf, type StreetTrip } from './streetFileTrip';

export interface RoadGraphDownloadResult {
  status:
    'saved' | 'unchanged' | 'unavailable' | 'unsupported' | 'timeout' | 'cancelled' | 'failed';
  /** Of the file on the phone, when it is the newest. */
  bytes?: number;
}

export interface RoadGraphDownloadOptions {
  signal?: AbortSignal;
  /** From 0 to 1, only ever upwards. */
  onProgress?: (fraction: number) => void;
}

const DOWNLOAD_TIMEOUT_MS = 120_000;

const running = new Set<{ key: string; isStopped: boolean }>();

/** Before files are removed: what is still on its way must not come back afterwards. */
export function stopStreetDownloads(key?: string): void {
  // Only marks the runs: a request under way goes on, and its result is dropped at the next check.
  // Without a key all runs are marked.
  for (const run of running) if (!key || run.key === key) run.isStopped = true;
}

async function fetchText(id: number, key: string): Promise<string | null> {
  const answer = await apiFetch(apiPath`/api/mobile/road_graphs/${id}/download`, {
    timeoutMs: DOWNLOAD_TIMEOUT_MS,
  });
  if (!answer.ok) {
    console.warn(`[RoadGraphStore] Road file download for ${key} answered ${answer.status}`);
    return null;
  }
  const text = await answer.text();
  // Looks no further than the first character. A 200 with some other page in it would otherwise
  // take the place of a good file.
  if (/^\s*\{/.test(text)) return text;
  console.warn(`[RoadGraphStore] Road file for ${key} is not JSON`);
  return null;
}

async function download(
  trip: StreetTrip,
  key: string,
  isCancelled: () => boolean,
  onFraction: (fraction: number) => void,
): Promise<RoadGraphDownloadResult> {
  const asked = await requestRoadGraph(trip);
  if (!asked) return { status: 'failed' };
  if (asked.status === 'unavailable') {
    if (await streetFileDisk.entry(key)) await streetFileDisk.remove(key);
    return { status: 'unavailable' };
  }
  const built = await waitUntilBuilt(asked, { isCancelled, onFraction });
  // A string is already the outcome, such as 'timeout'; otherwise it is the backend's answer about
  // the build.
  if (typeof built === 'string') return { status: built };
  const { id, status } = built;
  if (status !== 'ready' || id === undefined)
    return { status: status === 'unavailable' ? status : 'failed' };
  onFraction(BUILD_SHARE);

  const saved = await streetFileDisk.entry(key);
  // The list alone is not enough: when the file itself is gone, the same build is fetched again.
  if (saved?.id === id && (await streetFileDisk.hasFile(key))) {
    onFraction(1);
    return { status: 'unchanged', bytes: saved.bytes };
  }
  if (isCancelled()) return { status: 'cancelled' };
  const text = await fetchText(id, key);
  if (text === null) return { status: 'failed' };
  const about = { id, savedAt: clock.now() };
  // The last argument is asked when the disk's queue reaches this save, not now, so a removal made
  // while the text was on its way wins.
  const bytes = await streetFileDisk.save(key, text, about, () => !isCancelled());
  if (bytes === null) return { status: 'cancelled' };
  onFraction(1);
  return { status: 'saved', bytes };
}

/** Brings the trip's street file up to date. Never fails: the result says how it went. */
export async function downloadStreetFile(
  trip: StreetTrip,
  { signal, onProgress }: RoadGraphDownloadOptions = {},
): Promise<RoadGraphDownloadResult> {
  const key = streetKeyOf(trip);
  if (!key) return { status: 'unsupported' };
  const run = { key, isStopped: false };
  running.add(run);
  let reported = 0;
  const onFraction = (fraction: number) => {
    // Drops repeats and steps back: after 0.85, another 0.85 is not passed on, but 1 is.
    if (fraction <= reported) return;
    reported = fraction;
    onProgress?.(fraction);
  };
  try {
    // Without the await, a failure would slip past the catch and the run would leave the set while
    // still loading.
    return await download(trip, key, () => run.isStopped || !!signal?.aborted, onFraction);
  } catch (error) {
    console.warn(`[RoadGraphStore] Road file for ${key} not downloaded:`, error);
    return { status: 'failed' };
  } finally {
    running.delete(run);
  }
}
