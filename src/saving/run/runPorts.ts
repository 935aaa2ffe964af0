/*
 * Gathers the functions and managers that a run needs in one object, so that functions such as
 * planRun and saveTrip receive them as an argument. Most entries are handed on as they are. Two
 * add something: a refused trip is written into the download journal, and a recommendation of
 * 'none' becomes null.
 */
import { analyzeDeviceCapability } from '@/assistant/deviceCapability';
import { modelManager } from '@/assistant/modelManager';
import { checkFreeSpace } from '@/core/downloads/freeSpace';
import { tripKey } from '@/records/tripAddress';
import { userSpeechLanguage } from '@/hearing/capability/userSpeechLanguage';
import { languageSupport } from '@/languages/languageSupport';
import { tripCache } from '@/trips/copies/tripCache';

import { recordDownloadFailed, recordDownloadStarted } from '../download/downloadJournal';
import { isTripDownloading, pauseTripDownload, startTripDownload } from '../download/tripDownloads';
import type { DownloadFailure, OfflineTrip } from './offlineRun.types';

/** What a run stands on: it downloads nothing itself. */
export const runPorts = {
  trips: {
    start: startTripDownload,
    pause: pauseTripDownload,
    isRunning: isTripDownloading,
    isSaved: tripCache.isTripCached,
    /** It could not even begin, and the lists of downloads tell of it. */
    noteRefused(trip: OfflineTrip, failure: DownloadFailure): void {
      const { id: tripId, type: tripType, name, userId, shareToken } = trip;
      const key = tripKey(trip);
      // The start is recorded first although no download ran: the failure below carries only the
      // key, so the name and the address of the trip reach the journal through this call.
      recordDownloadStarted({
        key,
        tripId,
        tripType,
        tripName: name ?? undefined,
        userId,
        shareToken,
      });
      const { kind: errorKind, bytesNeeded, bytesFree } = failure;
      recordDownloadFailed(key, { errorKind, bytesNeeded, bytesFree });
    },
  },
  assistant: modelManager,
  async recommendedAssistant() {
    const { recommendedModel } = await analyzeDeviceCapability();
    return recommendedModel === 'none' ? null : recommendedModel;
  },
  languages: languageSupport,
  userLanguage: userSpeechLanguage,
  checkFreeSpace,
};

/**
 * Derived from the object, so an entry added above is known at once wherever ports are taken.
 */
export type RunPorts = typeof runPorts;
