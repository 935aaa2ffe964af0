import { commonTexts } from '@/core/texts/commonTexts';
import { dialog } from '@/core/ui/dialog';
import { saveOfflineModePreference } from '@/trips/copies/offlineMode';
import { describeDownloadError } from '@/core/downloads/downloadTexts';
import type { TripDownloadResult } from './download/tripDownload.types';
import { acknowledgeTripDownload } from './download/tripDownloads';
import { tripCache } from '@/trips/copies/tripCache';

import { formatSize } from './offlineState';
import { offlineTexts } from './offlineTexts';
import { saveTexts } from './saveTexts';

const { t } = offlineTexts;

function successMessage({ incomplete = [], ...result }: TripDownloadResult): string {
  const message = t(
    incomplete.includes('map')
      ? 'offline.mode_enabled_message_no_map'
      : 'offline.mode_enabled_message',
    {
      tripName: result.tripName || saveTexts.t('offlineDownload.this_trip'),
      dayCount: commonTexts.t('common.days_count', { count: result.dayCount }),
      imageCount: t('offline.pictures_count', { count: result.imageCount }),
      totalSize: formatSize(result.totalSize),
    },
  );
  return incomplete.includes('streets')
    ? `${message}\n\n${t('offline.streets_missing_note')}`
    : message;
}

async function reportFailure(result: TripDownloadResult): Promise<void> {
  const { tripId, tripType, errorKind, error, bytesNeeded, bytesFree } = result;
  const hasCopy = await tripCache.isTripCached(tripId, tripType).catch(() => false);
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

/**
 * Tells the traveller what became of a download, and lets the trip open from its copy. Whoever asks
 * first takes the result: for all others there is nothing left to tell.
 */
export async function reportDownload(tripId: number, tripType: string): Promise<void> {
  const result = acknowledgeTripDownload(tripId, tripType)?.result;
  if (!result || result.cancelled) return;
  if (!result.success) return reportFailure(result);
  await saveOfflineModePreference({ tripId, tripType, enabled: true });
  dialog.notice(t('offline.mode_enabled_title'), successMessage(result));
}
