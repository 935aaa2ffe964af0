import { isTransientKind } from '@/core/downloads/downloadError';
import { describeDownloadError } from '@/core/downloads/downloadTexts';
import { dialog } from '@/core/ui/dialog';
import { shownPath } from '@/core/ui/shownPath';
import { appState } from '@/platform/app/appState';

import { downloadCenterTexts } from '../center/downloadCenterTexts';
import { openNotifications } from '../center/openNotifications';
import { failureTitle } from '../center/useDownloadActions';
import { postDownloadFailedNotification } from '../reminders/readinessReminders';
import type { DownloadFailure } from '../run/offlineRun.types';

const { t } = downloadCenterTexts;

interface FailedDownload extends DownloadFailure {
  of: 'trip' | 'assistant';
  /** A trip may have none. */
  name: string;
}

/** The Voice tab and the inbox list the downloads, with what became of each. */
const showsDownloadsInline = (path: string): boolean =>
  path === '/audio' || path === '/notifications';

/**
 * Tells the traveller of a download that has failed, wherever they are. `isListed`: where downloads are
 * listed, its row says so already. What a better network mends is told there only.
 */
export async function reportDownloadFailure(
  failure: FailedDownload,
  { isListed = true } = {},
): Promise<void> {
  if (isTransientKind(failure.kind)) return;
  const title = failureTitle({ kind: failure.of, name: failure.name });
  const reason = describeDownloadError(failure);
  const notice = { title, body: reason };
  const isToldOutside =
    !appState.isActive() &&
    (await postDownloadFailedNotification(notice, t('downloadCenter.section_title')));
  if (isToldOutside || (isListed && showsDownloadsInline(shownPath()))) return;
  dialog.ask({
    title,
    message:
      failure.of === 'trip' ? `${reason} ${t('downloadCenter.alert_trip_still_online')}` : reason,
    buttons: [
      { text: t('downloadCenter.ok'), style: 'cancel' },
      { text: t('downloadCenter.alert_open_downloads'), onPress: openNotifications },
    ],
  });
}
