import type { KnownTrip } from '@/records/tripAddress';
import type { TripCacheInfo } from '@/trips/copies/tripCache';

import type { DownloadJournalEntry } from './download/downloadJournal';
import type { OfflineStatus } from './offlineState';

/** What the sheets of the offline switch are given. */
export interface OfflineSheetProps {
  trip: KnownTrip;
  name?: string | null;
  open: boolean;
  status: OfflineStatus;
  percent: number | null;
  isOfflineMode: boolean;
  copy: TripCacheInfo | null;
  unfinished: DownloadJournalEntry | null;
  /** The download was asked for, and is about to begin. */
  isStarting: boolean;
  onClose: () => void;
  onSave: () => void;
  onUpdate: () => void;
  onCancel: () => void;
  onSwitchMode: () => void;
  onRemove: () => Promise<void>;
}
