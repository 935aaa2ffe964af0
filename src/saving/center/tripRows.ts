/*
 * Merges what readiness, the download journal, the paused runs and the live downloads know into
 * one row for each trip. The rows lie in a map by item id and a later source replaces an earlier
 * one, so the order of steps in `tripRows` decides which state is shown. The makers above it bring
 * each kind of record into the same shape, and `put` adds the dates that only readiness knows.
 */
import { isTransientKind } from '@/core/downloads/downloadError';
import { type TripRef, tripKey } from '@/records/tripAddress';

import {
  getJournalEntries,
  getJournalEntry,
  type DownloadJournalEntry,
} from '../download/downloadJournal';
import { getAllTripDownloads, type TripDownloadEntry } from '../download/tripDownloads';
import { isTripCheckDismissed, tripCheckId } from '../ready/readinessNotices';
import { getReadiness, type ReadinessTrip } from '../ready/tripReadiness';
import { getOfflineRuns, type OfflineRun } from '../run/offlineRuns';
import type { DownloadCenterItem } from './downloadCenter.types';

type Row = DownloadCenterItem & { tripId: number };

/**
 * This id joins the sources. A row with an id built otherwise would list its trip a second time.
 */
const itemIdOf = (trip: TripRef): string => `trip:${tripKey(trip)}`;

const about = ({
  tripId,
  tripType,
  tripName,
  userId,
}: DownloadJournalEntry | TripDownloadEntry) => ({
  id: itemIdOf({ id: tripId, type: tripType }),
  kind: 'trip' as const,
  name: tripName ?? '',
  tripId,
  tripType,
  userId: userId ?? undefined,
});

const soonRow = (trip: ReadinessTrip): Row => ({
  id: itemIdOf({ id: trip.id, type: 'user_trip' }),
  kind: 'trip',
  status: trip.offline === 'stale' ? 'stale' : 'missing',
  name: trip.name,
  tripId: trip.id,
  tripType: 'user_trip',
  userId: getReadiness().userId ?? undefined,
  daysUntil: trip.daysUntil,
  dayCount: trip.dayCount,
  ...(trip.lacks && { lacks: trip.lacks }),
});

/**
 * An entry still marked running was cut short, unless a live download is laid over this row later.
 * It counts as stopped whatever its error, and its `errorKind` is dropped so that the row tells of
 * the closed app. Of the others a transient kind such as 'network' gives stopped, while 'storage'
 * gives failed.
 */
function unfinishedRow(entry: DownloadJournalEntry): Row {
  const { progress, error, errorKind, bytesNeeded, bytesFree } = entry;
  const interrupted = entry.status === 'running';
  return {
    ...about(entry),
    status: interrupted || isTransientKind(errorKind) ? 'stopped' : 'failed',
    interrupted,
    progress,
    error,
    errorKind: interrupted ? undefined : errorKind,
    bytesNeeded,
    bytesFree,
  };
}

const runningRow = (entry: TripDownloadEntry): Row => ({
  ...about(entry),
  status: 'running',
  progress: Math.round(entry.progress.overallProgress),
  stage: entry.progress.stage,
  ...(entry.queued && { queued: true }),
});

/** The journal knows a new trip of which something has arrived; of any other only its run does. */
const isPausedTrip = ({ status, state }: OfflineRun) =>
  status === 'paused' && state.trip === 'waiting';

/**
 * The progress is taken from the journal, and is 0 if that has no entry for the trip.
 */
const pausedRow = ({ request: { trip } }: OfflineRun): Row => ({
  id: itemIdOf(trip),
  kind: 'trip',
  status: 'paused',
  progress: getJournalEntry(tripKey(trip))?.progress ?? 0,
  name: trip.name ?? '',
  tripId: trip.id,
  tripType: trip.type,
  userId: trip.userId ?? undefined,
});

/**
 * A download being cancelled still counts, so its row does not fall back to an older state before
 * it has ended.
 */
const isRunning = ({ status }: TripDownloadEntry) =>
  status === 'downloading' || status === 'cancelling';

/**
 * Each trip once: as it downloads, else as its last download ended, else as it should be saved.
 * `isOwn` leaves out what another traveller of this phone has begun.
 */
export function tripRows(
  isOwn: (entry: DownloadJournalEntry | TripDownloadEntry) => boolean,
): Row[] {
  const { trips } = getReadiness();
  // Holds saved and dismissed trips too. They get no row of their own here, but a download of
  // theirs still needs the name and dates.
  const soon = new Map(trips.map((trip) => [soonRow(trip).id, soonRow(trip)]));
  const rows = new Map<string, Row>();
  for (const trip of trips)
    if (trip.offline !== 'saved' && !isTripCheckDismissed(tripCheckId(trip.id, trip.daysUntil)))
      rows.set(soonRow(trip).id, soonRow(trip));

  function put(row: Row): void {
    // The row so far, else what readiness knows. Its dates are carried over because rows made from
    // downloads have none.
    const before = rows.get(row.id) ?? soon.get(row.id);
    rows.set(row.id, {
      ...row,
      // It may have been renamed since the download began.
      name: soon.get(row.id)?.name || row.name || before?.name || '',
      userId: row.userId ?? before?.userId,
      daysUntil: before?.daysUntil,
      dayCount: before?.dayCount,
    });
  }
  // From here on later rows win: a paused run covers the journal's row of the same trip, and a
  // live download covers both.
  getJournalEntries().filter(isOwn).map(unfinishedRow).forEach(put);
  Object.values(getOfflineRuns()).filter(isPausedTrip).map(pausedRow).forEach(put);
  getAllTripDownloads()
    .filter(isRunning)
    .filter(isOwn)
    // Nobody has asked for these: they only say that a changed trip is being seen to.
    .filter(({ automatic, tripId, tripType }) =>
      automatic ? rows.has(itemIdOf({ id: tripId, type: tripType })) : true,
    )
    .map(runningRow)
    .forEach(put);
  return [...rows.values()];
}
