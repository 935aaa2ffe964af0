import { commonTexts } from '@/core/texts/commonTexts';
import { dialog } from '@/core/ui/dialog';
import { tripKey, type TripRef } from '@/records/tripAddress';
import { describeDownloadError, formatDownloadBytes } from '@/core/downloads/downloadTexts';
import { getJournalEntry } from './download/downloadJournal';
import type { TripDownloadResult } from './download/tripDownload.types';
import { acknowledgeTripDownload } from './download/tripDownloads';
import { tripCache } from '@/trips/copies/tripCache';

import { describeLacks } from './lacks';
import { namedTrip } from './namedTrip';
import { offlineTexts } from './offlineTexts';
import type { OfflineRun } from './run/offlineRuns';

const { t } = offlineTexts;

function successMessage({ incomplete = [], ...result }: TripDownloadResult): string {
  const message = t(
    incomplete.includes('map')
      ? 'offline.mode_enabled_message_no_map'
      : 'offline.mode_enabled_message',
    {
      tripName: namedTrip(result.tripName),
      dayCount: commonTexts.t('common.days_count', { count: result.dayCount }),
      imageCount: t('offline.pictures_count', { count: result.imageCount }),
      totalSize: formatDownloadBytes(result.totalSize),
    },
  );
  const others = incomplete.filter((part) => part !== 'map' && part !== 'streets');
  return [
    message,
    others.length > 0 && describeLacks(others),
    incomplete.includes('streets') && t('offline.streets_missing_note'),
  ]
    .filter(Boolean)
    .join('\n\n');
}

async function reportFailure(trip: TripRef, result: TripDownloadResult): Promise<void> {
  const { errorKind, error, bytesNeeded, bytesFree } = result;
  // What a first save has left behind is no copy from before.
  const isFirst = getJournalEntry(tripKey(trip))?.hadCopy === false;
  const hasCopy = !isFirst && (await tripCache.isTripCached(trip).catch(() => false));
  const reason = describeDownloadError({
    kind: errorKind,
    message: error,
    bytesNeeded,
    bytesFree,
  });
  if (hasCopy)
    dialog.notice(t('offline.update_failed_title'), `${reason}\n\n${t('offline.old_copy_kept')}`);
  else dialog.notice(t('offline.download_failed_title'), reason);
}

/** Of a download that could not even begin. */
export function reportRefusal({ error }: OfflineRun): void {
  if (error) dialog.notice(t('offline.download_failed_title'), describeDownloadError(error));
}

/**
 * Tells the traveller what became of a download. Whoever asks first takes the result: for all others
 * there is nothing left to tell. Whoever comes late has learnt it from the trip's card.
 */
export async function reportDownload(trip: TripRef, { isLate = false } = {}): Promise<void> {
  const result = acknowledgeTripDownload(trip)?.result;
  if (!result || result.cancelled || isLate) return;
  if (!result.success) return reportFailure(trip, result);
  dialog.notice(t('offline.mode_enabled_title'), successMessage(result));
}
