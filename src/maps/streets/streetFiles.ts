import { parseStreetFile } from './parseStreetFile';
import type { RoadGraph } from './street.types';
import { requestRoadGraph } from './streetFileBuild';
import { streetFileDisk, type RoadGraphIndexEntry } from './streetFileDisk';
import {
  downloadStreetFile,
  stopStreetDownloads,
  type RoadGraphDownloadOptions,
  type RoadGraphDownloadResult,
} from './streetFileDownload';
import { roadGraphSupported, streetKeyOf, type StreetTrip } from './streetFileTrip';

const estimates = new Map<string, Promise<number>>();
/** One trip's streets are large enough: the last one asked for. */
let held: { key: string; graph: Promise<RoadGraph | null> } | null = null;

function forget(key: string): void {
  if (held?.key === key) held = null;
  estimates.delete(key);
}

async function downloadRoadGraph(
  trip: StreetTrip,
  options?: RoadGraphDownloadOptions,
): Promise<RoadGraphDownloadResult> {
  const result = await downloadStreetFile(trip, options);
  const key = streetKeyOf(trip);
  // A failure may have come after the new file was in place.
  const isSame = result.status === 'unchanged' || result.status === 'cancelled';
  if (key && !isSame) forget(key);
  return result;
}

async function load(key: string): Promise<RoadGraph | null> {
  try {
    const text = await streetFileDisk.read(key);
    return text === null ? null : await parseStreetFile(text);
  } catch (error) {
    console.warn(`[RoadGraphStore] Could not load the road file for ${key}:`, error);
    return null;
  }
}

/** The streets around a saved trip, or null when the phone has none. */
async function getRoadGraph(trip: StreetTrip): Promise<RoadGraph | null> {
  const key = streetKeyOf(trip);
  if (!key) return null;
  if (held?.key === key) return held.graph;
  const mine = { key, graph: load(key) };
  held = mine;
  const graph = await mine.graph;
  // The next one who asks tries again.
  if (!graph && held === mine) held = null;
  return graph;
}

async function expectedBytes(trip: StreetTrip): Promise<number> {
  const answer = await requestRoadGraph(trip, { estimateOnly: true });
  if (!answer || answer.status === 'unavailable' || answer.status === 'failed') return 0;
  return Math.max(0, answer.byte_size || answer.estimated_bytes || 0);
}

/** How large the trip's file will be, 0 when there is none or the backend cannot be asked. */
async function estimateRoadGraphBytes(trip: StreetTrip): Promise<number> {
  const key = streetKeyOf(trip);
  if (!key) return 0;
  const known = estimates.get(key);
  if (known) return known;
  const estimate: Promise<number> = expectedBytes(trip).catch(() => {
    if (estimates.get(key) === estimate) estimates.delete(key);
    return 0;
  });
  estimates.set(key, estimate);
  return estimate;
}

async function getRoadGraphMeta(trip: StreetTrip): Promise<RoadGraphIndexEntry | null> {
  const key = streetKeyOf(trip);
  return key ? streetFileDisk.entry(key) : null;
}

async function deleteRoadGraph(trip: StreetTrip): Promise<void> {
  const key = streetKeyOf(trip);
  if (!key) return;
  stopStreetDownloads(key);
  forget(key);
  await streetFileDisk.remove(key);
}

async function clearAllRoadGraphs(): Promise<void> {
  stopStreetDownloads();
  held = null;
  estimates.clear();
  await streetFileDisk.clear();
}

/** The street files of saved trips, with which the phone finds ways without a network. */
export const roadGraphStore = {
  roadGraphSupported,
  requestRoadGraph,
  estimateRoadGraphBytes,
  downloadRoadGraph,
  getRoadGraph,
  getRoadGraphMeta,
  getRoadGraphBytes: async (trip: StreetTrip): Promise<number> =>
    (await getRoadGraphMeta(trip))?.bytes ?? 0,
  /** By type and id of the trip: "user_trip:42". */
  async getAllRoadGraphBytes(): Promise<Map<string, number>> {
    const index = await streetFileDisk.index().catch(() => ({}));
    return new Map(Object.entries(index).map(([key, entry]) => [key, entry?.bytes ?? 0]));
  },
  deleteRoadGraph,
  clearAllRoadGraphs,
};
