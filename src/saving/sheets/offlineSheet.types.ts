/*
 * Declares the one set of props that both sheets of the offline switch accept, so that they can be
 * handed on whole, whichever sheet opens.
 */
import type { TripCacheInfo } from '@/trips/copies/tripCache';

import type { DownloadJournalEntry } from '../download/downloadJournal';
import type { BeginDownload } from '../offer/useStartDownload';
import type { OfflineStatus } from '../offlineState';
import type { OfflineTrip } from '../run/offlineRuns';

/** What the sheets of the offline switch are given. */
export interface OfflineSheetProps {
  trip: OfflineTrip;
  open: boolean;
  status: OfflineStatus;
  percent: number | null;
  isOfflineMode: boolean;
  copy: TripCacheInfo | null;
  unfinished: DownloadJournalEntry | null;
  onClose: () => void;
  onDownload: BeginDownload;
  onUpdate: () => void;
  onSwitchMode: () => void;
  /**
   * Returns a promise, so that a sheet can wait for the removal or notice that it failed.
   */
  onRemove: () => Promise<void>;
}
