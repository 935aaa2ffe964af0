import { clock } from '@/platform/clock';
import { createStateStore } from '@/core/tools/createStateStore';
import { series } from '@/core/tools/series';

import {
  getJournalEntry,
  journalKey,
  recordDownloadFailed,
  recordDownloadProgress,
  recordDownloadStarted,
  removeJournalEntry,
  type StartedDownload,
} from './downloadJournal';
import { downloadManager } from './downloadManager';
import type {
  TripDownloadOptions,
  TripDownloadProgress,
  TripDownloadResult,
} from './tripDownload.types';
import { tripParts } from './tripParts';
import { CANCELLED, unsavedResult } from './unsavedResult';

/** One download of a trip, as screens follow it. A change makes a new object. */
export interface TripDownloadEntry extends StartedDownload {
  status: 'downloading' | 'cancelling' | 'complete' | 'cancelled' | 'failed';
  progress: TripDownloadProgress;
  startedAt: number;
  incrementalUpdate: boolean;
  /** Waits behind another trip. */
  queued: boolean;
  result?: TripDownloadResult;
  finishedAt?: number;
}

export type StartOptions = Omit<TripDownloadOptions, 'signal' | 'onProgress' | 'speechPacks'> & {
  tripName?: string;
};

const FINISHED_ENTRY_TTL_MS = 300_000;

interface Flight {
  result: Promise<TripDownloadResult>;
  cancel: () => void;
}

const inTurn = series();
/** Newest first. */
const list = createStateStore<TripDownloadEntry[]>([], { name: 'DownloadRegistry' });
const entries = new Map<string, TripDownloadEntry>();
const flights = new Map<string, Flight>();

const notify = (): void =>
  list.replaceState([...entries.values()].sort((a, b) => b.startedAt - a.startedAt));

function change(key: string, fields: Partial<TripDownloadEntry>): void {
  const entry = entries.get(key);
  if (!entry) return;
  entries.set(key, { ...entry, ...fields });
  notify();
}

export const tripDownloadKey = journalKey;

const statusOf = ({ success, cancelled }: TripDownloadResult) =>
  success ? 'complete' : cancelled ? 'cancelled' : 'failed';

/** Downloads a trip when its turn comes: one at a time. Never rejects. */
export function startTripDownload(
  tripId: number,
  tripType: string,
  options: StartOptions = {},
): Promise<TripDownloadResult> {
  const key = tripDownloadKey(tripId, tripType);
  const running = flights.get(key);
  if (running) return running.result;

  const { tripName, ...download } = options;
  const { userId, shareToken, incrementalUpdate = true } = options;
  const about = { key, tripId, tripType, tripName, userId, shareToken };
  const startedAt = clock.now();
  const abort = new AbortController();
  let begun = false;
  let settle: (result: TripDownloadResult) => void = () => {};
  const result = new Promise<TripDownloadResult>((resolve) => (settle = resolve));

  function end(outcome: TripDownloadResult): void {
    if (flights.get(key)?.result !== result) return;
    flights.delete(key);
    const status = statusOf(outcome);
    change(key, { status, result: outcome, finishedAt: clock.now(), queued: false });
    if (status === 'failed') {
      const { errorKind, error, bytesNeeded, bytesFree } = outcome;
      recordDownloadFailed(key, { errorKind, error, bytesNeeded, bytesFree });
    } else removeJournalEntry(key);
    settle(outcome);
  }

  const queued = flights.size > 0;
  flights.set(key, {
    result,
    cancel() {
      change(key, { status: 'cancelling' });
      abort.abort();
      // What waits for its turn has nothing to clear away.
      if (!begun) end(unsavedResult(tripId, tripType, startedAt, CANCELLED));
    },
  });
  entries.set(key, {
    ...about,
    status: 'downloading',
    progress: { stage: 'trip', stageProgress: 0, overallProgress: 0 },
    startedAt,
    incrementalUpdate,
    queued,
  });
  notify();
  recordDownloadStarted(about);

  void inTurn(async () => {
    if (abort.signal.aborted) return;
    begun = true;
    if (queued) change(key, { queued: false });
    const outcome = await downloadManager
      .downloadTrip(tripId, tripType, {
        ...download,
        signal: abort.signal,
        onProgress(progress) {
          change(key, { progress });
          recordDownloadProgress(key, progress.overallProgress);
        },
      })
      .catch((error) => {
        console.error('[DownloadRegistry] Download threw:', error);
        return unsavedResult(tripId, tripType, clock.now(), {
          tripName: tripName ?? '',
          error: (error as Error | null)?.message || 'Download failed',
        });
      });
    if (outcome.success && tripType === 'user_trip')
      tripParts.agencies?.recordDownloaded(tripId).catch(() => undefined);
    end(outcome);
  });
  return result;
}

export const cancelTripDownload = (tripId: number, tripType: string): void =>
  flights.get(tripDownloadKey(tripId, tripType))?.cancel();

/** Before saved trips are removed: a download that still ran would write its trip again. */
export async function stopTripDownload(tripId: number, tripType: string): Promise<void> {
  const flight = flights.get(tripDownloadKey(tripId, tripType));
  flight?.cancel();
  await flight?.result;
}

/** Takes a saved trip off the phone, with everything that was downloaded for it. */
export async function removeSavedTrip(tripId: number, tripType: string): Promise<void> {
  await stopTripDownload(tripId, tripType);
  await downloadManager.removeTrip(tripId, tripType);
}

/** Stops every download, waits until nothing writes any more, and forgets all of them. */
export async function resetDownloadRegistry(): Promise<void> {
  const running = [...flights.values()];
  running.forEach((flight) => flight.cancel());
  await Promise.all(running.map((flight) => flight.result));
  entries.clear();
  notify();
}

const isRunning = (entry: TripDownloadEntry) =>
  entry.status === 'downloading' || entry.status === 'cancelling';

export const isTripDownloading = (tripId: number, tripType: string): boolean =>
  flights.has(tripDownloadKey(tripId, tripType));

/** The download of a trip while it runs and for five minutes after it. */
export function getTripDownload(tripId: number, tripType: string): TripDownloadEntry | null {
  const entry = entries.get(tripDownloadKey(tripId, tripType));
  const isOld = entry?.finishedAt && clock.now() - entry.finishedAt > FINISHED_ENTRY_TTL_MS;
  return entry && !isOld ? entry : null;
}

/** Takes a finished download away, so that only one place tells the traveller about it. */
export function acknowledgeTripDownload(
  tripId: number,
  tripType: string,
): TripDownloadEntry | null {
  const key = tripDownloadKey(tripId, tripType);
  const entry = entries.get(key);
  if (!entry || isRunning(entry)) return null;
  entries.delete(key);
  notify();
  return entry;
}

/** Goes on with a download that failed or that the end of the app interrupted. */
export function resumeTripDownload(key: string): Promise<TripDownloadResult> | null {
  const known = getJournalEntry(key) ?? entries.get(key);
  if (!known) return null;
  const { tripId, tripType, tripName, userId, shareToken } = known;
  return startTripDownload(tripId, tripType, { tripName, userId, shareToken });
}

/** Newest first, finished ones included; the same list until something changes. */
export const getAllTripDownloads = list.getState;
export const subscribeToDownloads = list.subscribeVoid;
