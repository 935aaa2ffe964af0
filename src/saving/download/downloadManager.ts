import {
  getNetworkErrorMessage,
  isNetworkError,
  isTimeoutError,
} from '@/core/client/networkErrors';
import { clock } from '@/platform/clock';
import type { Trip } from '@/records/trip';

import { evictRegenerableCaches } from './storeEviction';
import { imageCache } from '@/trips/copies/imageCache';
import { storeTexts } from '@/core/downloads/storeTexts';
import { tripCache, type TripCacheInfo } from '@/trips/copies/tripCache';
import type { OfflineTripBundle } from '@/trips/copies/tripBundle';
import { allDaysOf } from '@/trips/facts/tripStructure';
import { classifyDownloadError, DownloadError } from '@/core/downloads/downloadError';
import { clearDownloadJournal, journalKey, removeJournalEntry } from './downloadJournal';
import { fetchTripImages } from './fetchTripImages';
import { fetchTripMap } from './fetchTripMap';
import {
  addRoutePhotos,
  fetchDays,
  fetchDetails,
  fetchTrip,
  isUnchanged,
} from './fetchTripRecords';
import { fetchTripRoutes } from './fetchTripRoutes';
import { fetchTripWeather } from './fetchTripWeather';
import {
  assertFreeSpace,
  estimateTripDownloadBytes,
  refineOfflineStoreKind,
} from '@/core/downloads/freeSpace';
import { tripDownload, type TripDownload } from './tripDownload';
import type { TripDownloadOptions, TripDownloadResult } from './tripDownload.types';
import { tripParts } from './tripParts';
import { CANCELLED, unsavedResult } from './unsavedResult';

const UPDATE_BYTES = 50 * 1_048_576;

/** A full store gives up what can be fetched again, once. */
async function saveWithRoom(save: () => Promise<void>): Promise<void> {
  const isFull = (error: unknown) => classifyDownloadError(error) === 'offlineStore';
  try {
    await save();
  } catch (error) {
    if (!isFull(error)) throw error;
    await evictRegenerableCaches();
    await save().catch((again) => {
      throw isFull(again)
        ? new DownloadError('offlineStore', 'Offline trip storage is full')
        : again;
    });
  }
}

/** Goes on after the download, which does not wait for it. */
function fetchLanguages(trip: Trip, options: TripDownloadOptions): void {
  const { speech } = tripParts;
  const { speechPacks, languageParts, userLanguage } = options;
  if (!speech || options.downloadImages === false) return;
  const warn = (error: unknown) =>
    console.warn('[DownloadManager] Language support could not be fetched:', error);
  if (speechPacks)
    speech.ensurePacks(trip, { ...speechPacks, ...(userLanguage && { userLanguage }) }).catch(warn);
  if (languageParts?.length)
    speech.downloadLanguages(trip, languageParts, userLanguage).catch(warn);
}

/** A trip that is planned anew has few days or none for a while, and then the copy is the better one. */
function assertWorthReplacing(copy: OfflineTripBundle | null, { state, ...trip }: Trip): void {
  const isPlanning = state === 'created' || state === 'planning';
  if (copy?.dayItineraries.size && (isPlanning || !allDaysOf(trip).length))
    throw new DownloadError('unknown', storeTexts.t('common.trip_planned_anew'));
}

async function download(
  run: TripDownload,
  copy: OfflineTripBundle | null,
): Promise<Partial<TripDownloadResult>> {
  const { tripId, tripType, options } = run;
  const saved = options.incrementalUpdate === false ? null : copy;
  const trip = await fetchTrip(run);
  assertWorthReplacing(copy, trip);
  await assertFreeSpace(copy ? UPDATE_BYTES : estimateTripDownloadBytes(allDaysOf(trip).length));
  await addRoutePhotos(run, trip);
  const { days, reusedDays } = await fetchDays(run, trip, saved);
  if (tripType !== 'trip')
    await run.optional('Map pins', async () =>
      tripParts.pins?.downloadForDays(days.map(({ id }) => id)),
    );
  const details = await fetchDetails(run, days, saved, isUnchanged(run, trip, saved));
  const images = await fetchTripImages(run, trip, days);
  const weather = await run.optional('Weather', () =>
    run.ask(() => fetchTripWeather({ ...trip, day_itineraries: days }), { retries: 0 }),
  );
  run.checkCancelled();
  const { styledAvatars } = options;
  const { stale, locale } = run;
  await saveWithRoom(() =>
    tripCache.saveTrip(trip, days, {
      details,
      images,
      styledAvatars,
      weather,
      reusedDays,
      stale,
      locale,
    }),
  );
  await fetchTripRoutes(run, trip, days);
  const incomplete = options.downloadMap === false ? [] : await fetchTripMap(run, trip, days);
  fetchLanguages(trip, options);
  return {
    success: true,
    tripName: trip.name ?? '',
    region: trip.region ?? '',
    totalSize: (await downloadManager.getTripOfflineInfo(tripId, tripType)).sizeBytes,
    dayCount: days.length,
    destinationCount: details.size,
    imageCount: images.size,
    ...(incomplete.length && { incomplete }),
  };
}

/** Trips to one city share pictures: for each that is still shown, a trip that shows it. */
async function picturesOfSavedTrips(): Promise<Map<string, number>> {
  const shownBy = new Map<string, number>();
  for (const { tripId, tripType } of await tripCache.getAllCachedTripIds()) {
    const copy = await tripCache.getTrip(tripId, tripType);
    copy?.imagePathMap.forEach((_path, address) => shownBy.set(address, tripId));
  }
  return shownBy;
}

async function describeFailure(error: unknown): Promise<Partial<TripDownloadResult>> {
  const errorKind = await refineOfflineStoreKind(classifyDownloadError(error));
  const message = isTimeoutError(error)
    ? storeTexts.t('common.download_timed_out')
    : isNetworkError(error)
      ? getNetworkErrorMessage(error)
      : (error as Error | null)?.message || storeTexts.t('common.download_failed');
  const { bytesNeeded, bytesFree } = error instanceof DownloadError ? error : {};
  return { error: message, errorKind, bytesNeeded, bytesFree };
}

/** Saves trips for the time without a network, and removes them. */
export const downloadManager = {
  /** Resolves whatever happens. Trips are downloaded one at a time, by `startTripDownload`. */
  async downloadTrip(
    tripId: number,
    tripType: string,
    options: TripDownloadOptions = {},
  ): Promise<TripDownloadResult> {
    const downloadedAt = clock.now();
    const ended = (outcome: Partial<TripDownloadResult>) =>
      unsavedResult(tripId, tripType, downloadedAt, outcome);
    // A copy that was there before survives a cancelled update.
    let hadCopy = true;
    try {
      const copy = await tripCache.getTrip(tripId, tripType);
      // One that could not be read just now counts too.
      hadCopy = !!copy || (await tripCache.getTripSize(tripId, tripType)) > 0;
      return ended(await download(tripDownload(tripId, tripType, options), copy));
    } catch (error) {
      if (options.signal?.aborted) {
        if (!hadCopy)
          await downloadManager
            .removeTrip(tripId, tripType)
            .catch((failure) =>
              console.warn('[DownloadManager] Could not clear a cancelled download:', failure),
            );
        return ended(CANCELLED);
      }
      console.warn('[DownloadManager] Download failed:', error);
      return ended(await describeFailure(error));
    }
  },

  async removeTrip(tripId: number, tripType: string): Promise<void> {
    await tripCache.removeTrip(tripId, tripType);
    await imageCache.removeTripImages(tripId, await picturesOfSavedTrips());
    // Whoever has also saved their own trip from its public link has one map for both.
    const saved = await tripCache.getAllCachedTripIds();
    if (!saved.some((other) => other.tripId === tripId)) await tripParts.mapPacks?.remove(tripId);
    await tripParts.streets
      ?.remove(tripType, tripId)
      .catch((error) => console.warn('[DownloadManager] Could not remove the road file:', error));
    removeJournalEntry(journalKey(tripId, tripType));
  },

  /** As the trip cache has it, with the size of everything that was saved for the trip. */
  async getTripOfflineInfo(tripId: number, tripType: string): Promise<TripCacheInfo> {
    const info = await tripCache.getTripCacheInfo(tripId, tripType);
    if (!info.cached) return info;
    const sizes = await Promise.all(
      [
        imageCache.getTripImageStats(tripId).then(({ totalSize }) => totalSize),
        tripParts.mapPacks?.getSize(tripId),
        tripParts.streets?.getBytes(tripType, tripId),
      ].map((size) => Promise.resolve(size).catch(() => 0)),
    );
    return {
      ...info,
      sizeBytes: sizes.reduce<number>((sum, size) => sum + (size ?? 0), info.sizeBytes),
    };
  },

  /** Everything that saved trips take on the phone, in bytes. */
  async getTotalSize(): Promise<number> {
    const trips = await tripCache.getAllCachedTripIds();
    const sizes = await Promise.all([
      ...trips.map(({ tripId, tripType }) => tripCache.getTripSize(tripId, tripType)),
      imageCache.getStats().then(({ totalSize }) => totalSize),
      tripParts.mapPacks?.getTotalSize(),
      tripParts.streets?.getTotalBytes().catch(() => 0),
    ]);
    return sizes.reduce<number>((sum, size) => sum + (size ?? 0), 0);
  },

  async clearAll(): Promise<void> {
    await tripCache.clearAll();
    await imageCache.clearAll();
    await tripParts.mapPacks?.clearAll();
    await tripParts.streets?.clearAll().catch(() => undefined);
    await clearDownloadJournal();
  },
};
