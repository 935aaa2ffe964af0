import { clock } from '@/platform/clock/clock';
import { createStateStore } from '@/core/tools/createStateStore';
import { series } from '@/core/tools/series';
import { storedValue } from '@/core/tools/stored';
import type { TripKind } from '@/records/trip';

import type { DownloadErrorKind, SpaceNeeded } from '@/core/downloads/downloadError';

/**
 * The downloads that have not ended well, on disk: one that still ran when the app ended is found
 * again at the next start, and one that failed for a week.
 */
export interface DownloadJournalEntry extends SpaceNeeded {
  key: string;
  tripId: number;
  tripType: TripKind;
  tripName?: string;
  userId?: number | null;
  shareToken?: string | null;
  status: 'running' | 'failed';
  /** The trip was on the phone before its download first began. Unknown until that has begun. */
  hadCopy?: boolean;
  /** The highest overall progress, in steps of 5. */
  progress: number;
  startedAt: number;
  updatedAt: number;
  errorKind?: DownloadErrorKind;
  error?: string;
}

export type StartedDownload = Pick<
  DownloadJournalEntry,
  'key' | 'tripId' | 'tripType' | 'tripName' | 'userId' | 'shareToken'
>;
type FailedDownload = Pick<
  DownloadJournalEntry,
  'errorKind' | 'error' | 'bytesNeeded' | 'bytesFree'
>;

const ENTRY_LIFETIME = 7 * 86_400_000;
const STEP = 5;

const isEntry = (value: unknown): value is DownloadJournalEntry => {
  const entry = value as Partial<DownloadJournalEntry> | null;
  return (
    typeof entry?.key === 'string' &&
    typeof entry.tripId === 'number' &&
    typeof entry.tripType === 'string' &&
    (entry.status === 'running' || entry.status === 'failed') &&
    typeof entry.updatedAt === 'number'
  );
};

const stored = storedValue<Record<string, DownloadJournalEntry>>({
  key: 'trip_download_journal_v1',
  read: (value) =>
    Object.fromEntries(
      Object.entries(value ?? {}).filter((pair): pair is [string, DownloadJournalEntry] =>
        isEntry(pair[1]),
      ),
    ),
});

const inOrder = series();
/** Newest first. */
const list = createStateStore<DownloadJournalEntry[]>([], { name: 'DownloadJournal' });
let entries = new Map<string, DownloadJournalEntry>();
/** Keys that were removed before the journal was read. */
const gone = new Set<string>();
let loading: Promise<Map<string, DownloadJournalEntry>> | null = null;
let loaded = false;

const publish = (): void =>
  list.replaceState([...entries.values()].sort((a, b) => b.startedAt - a.startedAt));

async function load(): Promise<Map<string, DownloadJournalEntry>> {
  try {
    const before = await stored.get();
    // It was cleared meanwhile.
    if (loaded) return entries;
    const found = Object.values(before ?? {}).filter(
      (entry) => clock.now() - entry.updatedAt <= ENTRY_LIFETIME && !gone.has(entry.key),
    );
    entries = new Map([...found.map((entry) => [entry.key, entry] as const), ...entries]);
  } catch (error) {
    console.warn('[DownloadJournal] Could not read:', error);
  }
  loaded = true;
  publish();
  return entries;
}

/** Once in the life of the app; later calls answer at once. */
export const loadDownloadJournal = (): Promise<Map<string, DownloadJournalEntry>> =>
  loaded ? Promise.resolve(entries) : (loading ??= load());

function changed(): void {
  publish();
  void inOrder(async () => {
    // What an earlier run of the app wrote must be read before it is written over.
    await loadDownloadJournal();
    await stored.set(Object.fromEntries(entries));
  }).catch((error) => console.warn('[DownloadJournal] Could not save:', error));
}

function put(entry: DownloadJournalEntry): void {
  entries.set(entry.key, entry);
  changed();
}

export function recordDownloadStarted(started: StartedDownload): void {
  const before = entries.get(started.key);
  const now = clock.now();
  gone.delete(started.key);
  put({
    ...started,
    tripName: started.tripName ?? before?.tripName,
    userId: started.userId ?? before?.userId,
    shareToken: started.shareToken ?? before?.shareToken,
    status: 'running',
    hadCopy: before?.hadCopy,
    progress: before?.progress ?? 0,
    startedAt: now,
    updatedAt: now,
  });
}

/** Answers what was recorded first: a download that was broken off may have left a copy of its own. */
export function recordCopyBefore(key: string, hadCopy: boolean): boolean {
  const entry = entries.get(key);
  if (!entry) return hadCopy;
  if (entry.hadCopy === undefined) put({ ...entry, hadCopy });
  return entry.hadCopy ?? hadCopy;
}

export function recordDownloadProgress(key: string, overallProgress: number): void {
  const entry = entries.get(key);
  const progress = Math.floor(overallProgress / STEP) * STEP;
  if (entry?.status === 'running' && progress > entry.progress)
    put({ ...entry, progress, updatedAt: clock.now() });
}

export function recordDownloadFailed(key: string, failure: FailedDownload): void {
  const entry = entries.get(key);
  if (entry) put({ ...entry, ...failure, status: 'failed', updatedAt: clock.now() });
}

export function removeJournalEntry(key: string): void {
  if (!loaded) gone.add(key);
  if (entries.delete(key) || !loaded) changed();
}

/** Drops the downloads of user trips that are not among the backend's. Answers how many. */
export function pruneJournalToTrips(tripIds: ReadonlySet<number>, startedBefore: number): number {
  const left = [...entries.values()].filter(
    ({ tripType, tripId, startedAt }) =>
      tripType === 'user_trip' && startedAt < startedBefore && !tripIds.has(tripId),
  );
  left.forEach(({ key }) => entries.delete(key));
  if (left.length) changed();
  return left.length;
}

export async function clearDownloadJournal(): Promise<void> {
  loaded = true;
  entries = new Map();
  publish();
  await inOrder(() => stored.remove()).catch(() => undefined);
}

/** Newest first; the same list until something changes. */
export const getJournalEntries = list.getState;
export const subscribeToDownloadJournal = list.subscribeVoid;

export const getJournalEntry = (key: string): DownloadJournalEntry | null =>
  entries.get(key) ?? null;
