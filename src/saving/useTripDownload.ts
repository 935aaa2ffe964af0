import { useEffect, useSyncExternalStore } from 'react';

import {
  getJournalEntry,
  journalKey,
  loadDownloadJournal,
  subscribeToDownloadJournal,
} from './download/downloadJournal';
import { getTripDownload, subscribeToDownloads } from './download/tripDownloads';

/** The download of a trip: under way, just ended, or left unfinished earlier. */
export function useTripDownload(tripId: number, tripType: string) {
  useEffect(() => void loadDownloadJournal(), []);
  const entry = useSyncExternalStore(subscribeToDownloads, () => getTripDownload(tripId, tripType));
  const noted = useSyncExternalStore(subscribeToDownloadJournal, () =>
    getJournalEntry(journalKey(tripId, tripType)),
  );
  const isDownloading = entry?.status === 'downloading' || entry?.status === 'cancelling';
  return {
    entry,
    isDownloading,
    isFinished: !!entry && !isDownloading,
    unfinished: isDownloading ? null : noted,
  };
}
