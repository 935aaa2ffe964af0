import { answerNotices } from '@/core/push/answerNotices';
import { router } from '@/core/ui/router';

import { openNotifications } from '../center/openNotifications';
import { requestNoticeFocus } from '../ready/readinessNotices';
import { DOWNLOAD_BUTTON, FAILURE_NOTICE, READINESS_NOTICE } from '../reminders/readinessReminders';

async function download(tripId: unknown): Promise<void> {
  const { readinessSync } = await import('./readinessSync');
  if (typeof tripId === 'number') readinessSync.download(tripId);
}

/** A reminder leads to the check of its trip, and a failed download to the list of all. */
export function answerReminders(): void {
  answerNotices(READINESS_NOTICE, ({ tripId }, button) => {
    if (button === DOWNLOAD_BUTTON)
      download(tripId).catch((error) => console.warn('[TripReadiness] not downloaded:', error));
    requestNoticeFocus();
    router.navigate('/audio');
  });
  answerNotices(FAILURE_NOTICE, openNotifications);
}
