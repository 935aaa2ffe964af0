import { clock } from '@/platform/clock/clock';
import { network } from '@/platform/network/network';
import { keepAwake } from '@/platform/screen/keepAwake';
import { createStateStore } from '@/core/tools/createStateStore';
import { series } from '@/core/tools/series';
import { type KnownTrip, tripKey, type TripRef } from '@/records/tripAddress';

import {
  getJournalEntry,
  recordCopyBefore,
  recordDownloadFailed,
  recordDownloadProgress,
  recordDownloadStarted,
  removeJournalEntry,
  type StartedDownload,
} from './downloadJournal';
import { saveOfflineModePreference } from '@/trips/copies/offlineMode';
import { tripCache } from '@/trips/copies/tripCache';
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
  /** The phone has begun it by itself, and nobody waits to hear of its end. */
  automatic: boolean;
  result?: TripDownloadResult;
  finishedAt?: number;
}

type StartOptions = Omit<TripDownloadOptions, 'signal' | 'isPaused' | 'onProgress'> & {
  tripName?: string;
  automatic?: boolean;
};

const FINISHED_ENTRY_TTL_MS = 300_000;

interface Flight {
  result: Promise<TripDownloadResult>;
  cancel: (isPause?: boolean) => void;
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

function forget(key: string): void {
  entries.delete(key);
  notify();
}

const isRunning = (entry: TripDownloadEntry) =>
  entry.status === 'downloading' || entry.status === 'cancelling';

let letSleep: (() => void) | null = null;

/**
 * With the screen off, the phone would stop half-way. Nobody waits for what it does by itself, and a
 * map that waits for a network may do so for hours.
 */
function keepScreenOn(): void {
  const isWaitedFor = list.state.some((entry) => isRunning(entry) && !entry.automatic);
  const isComing = isWaitedFor && network.state().online;
  if (isComing === !!letSleep) return;
  letSleep?.();
  letSleep = isComing ? keepAwake('trip downloads') : null;
}
list.subscribe(keepScreenOn);
network.onChange(keepScreenOn);

const statusOf = ({ success, cancelled }: TripDownloadResult) =>
  success ? 'complete' : cancelled ? 'cancelled' : 'failed';

/** A trip that was not on the phone before opens from its copy from now on. */
const wishForCopy = (trip: TripRef): Promise<void> =>
  saveOfflineModePreference(trip, true).catch((error) =>
    console.warn('[DownloadRegistry] The trip will not open from its copy:', error),
  );

/**
 * Downloads a trip when its turn comes: one at a time. Never rejects. All that follows from its end
 * happens here, whatever screen is open; a screen may tell of it.
 */
export function startTripDownload(
  trip: KnownTrip,
  options: StartOptions = {},
): Promise<TripDownloadResult> {
  const key = tripKey(trip);
  const running = flights.get(key);
  const { tripName, automatic = false, ...download } = options;
  const { incrementalUpdate = true } = options;
  const { id: tripId, type: tripType, userId, shareToken } = trip;
  const about = { key, tripId, tripType, tripName, userId, shareToken };
  if (running) {
    if (!automatic && entries.get(key)?.automatic) {
      change(key, { automatic });
      recordDownloadStarted(about);
      // Only copies are updated by themselves.
      recordCopyBefore(key, true);
    }
    return running.result;
  }

  const startedAt = clock.now();
  const abort = new AbortController();
  let begun = false;
  let isPaused = false;
  /** What an earlier try has brought is there, and is not told again from the beginning. */
  const broughtBefore = automatic ? 0 : (getJournalEntry(key)?.progress ?? 0);
  let settle: (result: TripDownloadResult) => void = () => {};
  const result = new Promise<TripDownloadResult>((resolve) => (settle = resolve));

  function end(outcome: TripDownloadResult): void {
    if (flights.get(key)?.result !== result) return;
    flights.delete(key);
    const status = statusOf(outcome);
    if (entries.get(key)?.automatic) forget(key);
    else change(key, { status, result: outcome, finishedAt: clock.now(), queued: false });
    if (status === 'failed') {
      const { errorKind, error, bytesNeeded, bytesFree } = outcome;
      recordDownloadFailed(key, { errorKind, error, bytesNeeded, bytesFree });
    } else if (!isPaused || getJournalEntry(key)?.hadCopy !== false) removeJournalEntry(key);
    settle(outcome);
  }

  const queued = flights.size > 0;
  flights.set(key, {
    result,
    cancel(isPause = false) {
      isPaused = isPause;
      change(key, { status: 'cancelling' });
      abort.abort();
      // What waits for its turn has nothing to clear away.
      if (!begun) end(unsavedResult(startedAt, CANCELLED));
    },
  });
  entries.set(key, {
    ...about,
    status: 'downloading',
    progress: { stage: 'trip', stageProgress: 0, overallProgress: broughtBefore },
    startedAt,
    incrementalUpdate,
    queued,
    automatic,
  });
  notify();
  if (!automatic) recordDownloadStarted(about);

  void inTurn(async () => {
    if (abort.signal.aborted) return;
    begun = true;
    if (queued) change(key, { queued: false });
    const outcome = await downloadManager
      .downloadTrip(trip, {
        ...download,
        signal: abort.signal,
        isPaused: () => isPaused,
        onProgress(progress) {
          const overallProgress = Math.max(progress.overallProgress, broughtBefore);
          change(key, { progress: { ...progress, overallProgress } });
          recordDownloadProgress(key, progress.overallProgress);
        },
      })
      .catch((error) => {
        console.error('[DownloadRegistry] Download threw:', error);
        return unsavedResult(clock.now(), {
          tripName: tripName ?? '',
        });
      });
    if (outcome.success && tripType === 'user_trip')
      tripParts.agencies?.recordDownloaded(trip).catch(() => undefined);
    if (outcome.success && !outcome.isUpdate) await wishForCopy(trip);
    end(outcome);
  });
  return result;
}

export const cancelTripDownload = (trip: TripRef): void => flights.get(tripKey(trip))?.cancel();

/** Keeps what has arrived, for the download that goes on later. */
export const pauseTripDownload = (trip: TripRef): void => flights.get(tripKey(trip))?.cancel(true);

/** Before saved trips are removed: a download that still ran would write its trip again. */
async function stopTripDownload(trip: TripRef): Promise<void> {
  const flight = flights.get(tripKey(trip));
  flight?.cancel();
  await flight?.result;
}

/** Takes a saved trip off the phone, with everything that was downloaded for it. */
export async function removeSavedTrip(trip: TripRef): Promise<void> {
  await stopTripDownload(trip);
  await downloadManager.removeTrip(trip);
}

/** Stops every download, waits until nothing writes any more, and forgets all of them. */
export async function resetDownloadRegistry(): Promise<void> {
  const running = [...flights.values()];
  running.forEach((flight) => flight.cancel());
  await Promise.all(running.map((flight) => flight.result));
  entries.clear();
  notify();
}

export const isTripDownloading = (trip: TripRef): boolean => flights.has(tripKey(trip));

/** The download of a trip while it runs and for five minutes after it. */
export function getTripDownload(trip: TripRef): TripDownloadEntry | null {
  const entry = entries.get(tripKey(trip));
  const isOld = entry?.finishedAt && !clock.isWithin(FINISHED_ENTRY_TTL_MS, entry.finishedAt);
  return entry && !isOld ? entry : null;
}

/** Takes a finished download away, so that only one place tells the traveller about it. */
export function acknowledgeTripDownload(trip: TripRef): TripDownloadEntry | null {
  const key = tripKey(trip);
  const entry = entries.get(key);
  if (!entry || isRunning(entry)) return null;
  forget(key);
  return entry;
}

/**
 * Forgets a download that failed or that the end of the app interrupted, with what it has left on
 * the phone. A copy that was there before it stays.
 */
export async function discardTripDownload(trip: TripRef): Promise<void> {
  const entry = getJournalEntry(tripKey(trip));
  if (!entry || isTripDownloading(trip)) return;
  try {
    const { cached, downloadedAt } = await tripCache.getTripCacheInfo(trip);
    const isOlder = entry.hadCopy ?? (downloadedAt ?? 0) < entry.startedAt;
    const isKept = cached && (entry.status === 'failed' || isOlder);
    if (!isKept && !isTripDownloading(trip)) await downloadManager.removeTrip(trip);
  } catch (error) {
    console.warn('[DownloadRegistry] Could not clear an unfinished download:', error);
  }
  if (getJournalEntry(entry.key) === entry) removeJournalEntry(entry.key);
}

/** Goes on with a download that failed or that the end of the app interrupted. */
export function resumeTripDownload(trip: KnownTrip): Promise<TripDownloadResult> | null {
  const key = tripKey(trip);
  const known = getJournalEntry(key) ?? entries.get(key);
  if (!known) return null;
  const { tripName, userId, shareToken } = known;
  const address = { ...trip, userId: trip.userId ?? userId, shareToken };
  return startTripDownload(address, { tripName });
}

/** Newest first, finished ones included; the same list until something changes. */
export const getAllTripDownloads = list.getState;
export const subscribeToDownloads = list.subscribeVoid;
