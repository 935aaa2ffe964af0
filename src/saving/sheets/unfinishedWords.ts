import type { DownloadJournalEntry } from '../download/downloadJournal';
import { describeDownloadError } from '@/core/downloads/downloadTexts';

import { offlineTexts } from '../offlineTexts';

const { t } = offlineTexts;

/** One that ended with the app still "runs". */
const reasonOf = (entry: DownloadJournalEntry): string =>
  entry.status === 'running'
    ? t('offline.interrupted', { percent: entry.progress })
    : describeDownloadError({ ...entry, kind: entry.errorKind, message: entry.error });

/** Why a download is not done, and what there is without it. */
export const unfinishedWords = (entry: DownloadJournalEntry) =>
  entry.hadCopy === false
    ? { title: t('offline.download_failed_title'), text: reasonOf(entry) }
    : {
        title: t('offline.update_failed_title'),
        text: `${reasonOf(entry)} ${t('offline.old_copy_kept')}`,
      };
