import { Told } from '@/core/client/failure';
import { getNetworkErrorMessage, isTimeoutError } from '@/core/client/networkErrors';
import { clock } from '@/platform/clock/clock';
import type { Trip } from '@/records/trip';
import { type KnownTrip, tripKey, type TripRef } from '@/records/tripAddress';

import { evictRegenerableCaches } from './storeEviction';
import { imageCache } from '@/trips/copies/imageCache';
import { storeTexts } from '@/core/downloads/storeTexts';
import { tripCache, type TripCacheInfo } from '@/trips/copies/tripCache';
import type { CopyPart, OfflineTripBundle } from '@/trips/copies/tripBundle';
import { allDaysOf } from '@/trips/facts/tripDays';
import { dayKindOf } from '@/trips/facts/tripKind';
import { classifyDownloadError, DownloadError } from '@/core/downloads/downloadError';
import { isOnCostlyNetwork } from '@/core/downloads/unmeteredWifi';
import { clearDownloadJournal, recordCopyBefore, removeJournalEntry } from './downloadJournal';
import { fetchTripImages } from './fetchTripImages';
import { fetchTripMap } from './fetchTripMap';
import {
  addRoutePhotos,
  addSafetyReport,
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
const PARTS: CopyPart[] = ['days', 'papers', 'places', 'photos', 'map', 'streets'];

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
  const { languageParts, userLanguage } = options;
  if (!languageParts?.length || options.downloadImages === false) return;
  tripParts.speech
    ?.downloadLanguages(trip, languageParts, userLanguage)
    .catch((error) =>
      console.warn('[DownloadManager] Language support could not be fetched:', error),
    );
}

/** A trip that is planned anew has few days or none for a while, and then the copy is the better one. */
function assertWorthReplacing(copy: OfflineTripBundle | null, { state, ...trip }: Trip): void {
  const isPlanning = state === 'created' || state === 'planning';
  if (copy?.dayItineraries.size && (isPlanning || !allDaysOf(trip).length))
    throw new Told(storeTexts.t('common.trip_planned_anew'));
}

async function download(
  run: TripDownload,
  copy: OfflineTripBundle | null,
): Promise<Partial<TripDownloadResult>> {
  const { address, options } = run;
  const overMobile = isOnCostlyNetwork();
  const lacksNow = () => PARTS.filter((part) => run.lacks.has(part));
  const saved = options.incrementalUpdate === false ? null : copy;
  const trip = await fetchTrip(run);
  assertWorthReplacing(copy, trip);
  await assertFreeSpace(copy ? UPDATE_BYTES : estimateTripDownloadBytes(allDaysOf(trip).length));
  await Promise.all([addRoutePhotos(run, trip), addSafetyReport(run, trip)]);
  const { days, reusedDays } = await fetchDays(run, trip, saved);
  if (dayKindOf(address.type, trip) !== 'trip')
    await run.optional('Map pins', async () =>
      tripParts.pins?.downloadForDays(days.map(({ id }) => id)),
    );
  if (address.type === 'user_trip')
    await run.optional(
      'Papers',
      () => run.ask(async () => tripParts.papers?.bring(address, trip.booking_documents)),
      'papers',
    );
  const details = await fetchDetails(run, days, saved, isUnchanged(run, trip, saved));
  const images = await fetchTripImages(run, trip, days);
  const weather = await run.optional('Weather', () =>
    run.ask(() => fetchTripWeather({ ...trip, day_itineraries: days }, details), { retries: 0 }),
  );
  run.checkCancelled();
  const { styledAvatars } = options;
  const { stale, locale } = run;
  // What comes last is still missing from a copy that has come without it.
  const missing = copy?.lacks?.filter((part) => part === 'map' || part === 'streets');
  const lacks = [...lacksNow(), ...(missing ?? [])];
  await saveWithRoom(() =>
    tripCache.saveTrip(trip, days, {
      details,
      images,
      styledAvatars,
      weather,
      reusedDays,
      stale,
      lacks,
      overMobile,
      locale,
    }),
  );
  await fetchTripRoutes(run, trip, days);
  const failed = options.downloadMap === false ? [] : await fetchTripMap(run, trip, days);
  failed.forEach((part) => run.lacks.add(part));
  if (`${lacksNow()}` !== `${lacks}`) await tripCache.noteLacks(address, lacksNow());
  const incomplete = lacksNow();
  fetchLanguages(trip, options);
  return {
    success: true,
    tripName: trip.name ?? '',
    region: trip.region ?? '',
    totalSize: (await downloadManager.getTripOfflineInfo(address)).sizeBytes,
    dayCount: days.length,
    destinationCount: details.size,
    imageCount: images.size,
    ...(incomplete.length && { incomplete }),
  };
}

/** Trips to one city share pictures: for each that is still shown, a trip that shows it. */
async function picturesOfSavedTrips(): Promise<Map<string, number>> {
  const shownBy = new Map<string, number>();
  for (const trip of await tripCache.getAllCachedTripIds()) {
    const copy = await tripCache.getTrip(trip);
    copy?.imagePathMap.forEach((_path, address) => shownBy.set(address, trip.id));
  }
  return shownBy;
}

async function describeFailure(error: unknown): Promise<Partial<TripDownloadResult>> {
  const errorKind = await refineOfflineStoreKind(classifyDownloadError(error));
  const message = isTimeoutError(error)
    ? storeTexts.t('common.download_timed_out')
    : getNetworkErrorMessage(error, storeTexts.t('common.download_failed'));
  const { bytesNeeded, bytesFree } = error instanceof DownloadError ? error : {};
  return { error: message, errorKind, bytesNeeded, bytesFree };
}

/** Saves trips for the time without a network, and removes them. */
export const downloadManager = {
  /** Resolves whatever happens. Trips are downloaded one at a time, by `startTripDownload`. */
  async downloadTrip(
    trip: KnownTrip,
    options: TripDownloadOptions = {},
  ): Promise<TripDownloadResult> {
    const downloadedAt = clock.now();
    const ended = (outcome: Partial<TripDownloadResult>) => unsavedResult(downloadedAt, outcome);
    // A copy that was there before survives a cancelled update.
    let hadCopy = true;
    try {
      const copy = await tripCache.getTrip(trip);
      // One that could not be read just now counts too.
      const isThere = !!copy || (await tripCache.getTripSize(trip)) > 0;
      hadCopy = recordCopyBefore(tripKey(trip), isThere);
      const outcome = await download(tripDownload(trip, options), copy);
      return ended({ ...outcome, isUpdate: hadCopy });
    } catch (error) {
      if (options.signal?.aborted) {
        // Half a trip must not pass for a saved one, but its pictures and maps need not come twice.
        const clear = options.isPaused?.() ? tripCache.removeTrip : downloadManager.removeTrip;
        if (!hadCopy)
          await clear(trip).catch((failure) =>
            console.warn('[DownloadManager] Could not clear a cancelled download:', failure),
          );
        return ended(CANCELLED);
      }
      console.warn('[DownloadManager] Download failed:', error);
      return ended(await describeFailure(error));
    }
  },

  async removeTrip(trip: TripRef): Promise<void> {
    await tripCache.removeTrip(trip);
    await imageCache.removeTripImages(trip.id, await picturesOfSavedTrips());
    // Whoever has also saved their own trip from its public link has one map for both.
    const saved = await tripCache.getAllCachedTripIds();
    if (!saved.some(({ id }) => id === trip.id)) await tripParts.mapPacks?.remove(trip);
    await tripParts.streets
      ?.remove(trip)
      .catch((error) => console.warn('[DownloadManager] Could not remove the road file:', error));
    removeJournalEntry(tripKey(trip));
  },

  /** As the trip cache has it, with the size of everything that was saved for the trip. */
  async getTripOfflineInfo(trip: TripRef): Promise<TripCacheInfo> {
    const info = await tripCache.getTripCacheInfo(trip);
    if (!info.cached) return info;
    const sizes = await Promise.all(
      [
        imageCache.getTripImageStats(trip.id).then(({ totalSize }) => totalSize),
        tripParts.mapPacks?.getSize(trip),
        tripParts.streets?.getBytes(trip),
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
      ...trips.map(tripCache.getTripSize),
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
