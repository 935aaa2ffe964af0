import { useEffect } from 'react';

import { clock } from '@/platform/clock/clock';

import type { Overview } from './overview.types';

/** Only who stays on the page for a while is about to travel. */
const AFTER = 30_000;

/** Before a trip begins, the assistant comes to the phone, if its owner has allowed that. */
export function useAssistantForTrip(page: Overview | null): void {
  const start = page?.isOwner && page.trip.type === 'user_trip' ? page.trip.from_date : null;
  useEffect(() => {
    if (!start) return undefined;
    return clock.after(AFTER, () => {
      import('@/assistant/autoDownload')
        .then(({ maybeAutoDownloadAssistant }) => maybeAutoDownloadAssistant(start))
        // It tries again with the next visit.
        .catch(() => undefined);
    });
  }, [start]);
}
