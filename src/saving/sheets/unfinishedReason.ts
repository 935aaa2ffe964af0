import type { DownloadJournalEntry } from '../download/downloadJournal';
import { describeDownloadError } from '@/core/downloads/downloadTexts';

import { offlineTexts } from '../offlineTexts';

/** Why a download is not done, and what to do about it. One that ended with the app still "runs". */
export const unfinishedReason = (entry: DownloadJournalEntry): string =>
  entry.status === 'running'
    ? offlineTexts.t('offline.interrupted', { percent: entry.progress })
    : describeDownloadError({ ...entry, kind: entry.errorKind, message: entry.error });
