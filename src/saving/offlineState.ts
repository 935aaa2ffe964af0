import type { DownloadJournalEntry } from './download/downloadJournal';
import type { TripDownloadEntry } from './download/tripDownloads';
import { isBundleBehind } from '@/trips/copies/isBundleBehind';
import type { TripCacheInfo } from '@/trips/copies/tripCache';

export type OfflineStatus =
  | 'checking'
  | 'unsaved'
  /** Behind the download of another trip. */
  | 'waiting'
  | 'saving'
  /** The same without a network. */
  | 'stalled'
  | 'cancelling'
  | 'saved'
  /** Saved, and the backend has a newer one. What waits on the phone is sent without being asked. */
  | 'behind'
  /** Not saved, because a download failed or the app ended under it. */
  | 'unfinished';

interface Facts {
  /** Null until the phone was looked through. */
  copy: TripCacheInfo | null;
  download: TripDownloadEntry | null;
  unfinished: DownloadJournalEntry | null;
  serverUpdatedAt?: string | null;
  /** Without a network nothing can be done about a copy that is behind. */
  online: boolean;
}

/** A change of one's own, which the copy has already, is no news. */
export const isCopyBehind = (copy: TripCacheInfo, serverUpdatedAt?: string | null): boolean =>
  copy.cached &&
  isBundleBehind(
    { ...copy, trip: { updated_at: copy.tripUpdatedAt } },
    copy.isEdited ? null : serverUpdatedAt,
  );

/** Null once it has ended. */
export function downloadStatusOf(
  { status, queued }: Pick<TripDownloadEntry, 'status' | 'queued'>,
  online: boolean,
): OfflineStatus | null {
  if (status === 'cancelling') return 'cancelling';
  if (status !== 'downloading') return null;
  return queued ? 'waiting' : online ? 'saving' : 'stalled';
}

/** Where a trip stands on its way into the pocket. */
export function offlineStatusOf({
  copy,
  download,
  unfinished,
  serverUpdatedAt,
  online,
}: Facts): OfflineStatus {
  const underWay = download && downloadStatusOf(download, online);
  if (underWay) return underWay;
  if (!copy) return 'checking';
  if (copy.cached) return online && isCopyBehind(copy, serverUpdatedAt) ? 'behind' : 'saved';
  return unfinished ? 'unfinished' : 'unsaved';
}
