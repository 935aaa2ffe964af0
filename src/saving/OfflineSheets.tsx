import type { DownloadJournalEntry } from './download/downloadJournal';
import type { TripCacheInfo } from '@/trips/copies/tripCache';

import { OfflineDataSheet } from './OfflineDataSheet';
import { OfflineDownloadSheet } from './OfflineDownloadSheet';
import type { OfflineStatus } from './offlineState';
import type { OfflineTrip } from './useOfflineMode';

export interface OfflineSheetProps {
  trip: OfflineTrip;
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

/** What the offline switch of a trip opens: its saved copy, or the offer to save it. */
export const OfflineSheets = ({ kind, ...props }: OfflineSheetProps & { kind: 'copy' | 'save' }) =>
  kind === 'copy' ? <OfflineDataSheet {...props} /> : <OfflineDownloadSheet {...props} />;
