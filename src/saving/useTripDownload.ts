import { useEffect } from 'react';

import { useStore } from '@/core/tools/useStore';

import { tripKey, type TripRef } from '@/records/tripAddress';

import {
  getJournalEntry,
  loadDownloadJournal,
  subscribeToDownloadJournal,
} from './download/downloadJournal';
import { getTripDownload, subscribeToDownloads } from './download/tripDownloads';

/** The download of a trip: under way, just ended, or left unfinished earlier. */
export function useTripDownload(trip: TripRef) {
  useEffect(() => void loadDownloadJournal(), []);
  const entry = useStore({
    subscribe: subscribeToDownloads,
    getState: () => getTripDownload(trip),
  });
  const noted = useStore({
    subscribe: subscribeToDownloadJournal,
    getState: () => getJournalEntry(tripKey(trip)),
  });
  const isDownloading = entry?.status === 'downloading' || entry?.status === 'cancelling';
  return {
    entry,
    isDownloading,
    isFinished: !!entry && !isDownloading,
    unfinished: isDownloading ? null : noted,
  };
}
