import { useEffect } from 'react';

import { clock } from '@/platform/clock/clock';
import { isTripOver } from '@/trips/timing/tripDayNow';

import type { Overview } from './overview.types';

/** Only who stays on the page for a while is about to travel. */
const AFTER = 30_000;

/** Until a trip is over, the assistant comes to the phone for it, if its owner has allowed that. */
export function useAssistantForTrip(page: Overview | null): void {
  const { trip, isOwner } = page ?? {};
  const start = isOwner && trip?.type === 'user_trip' && !isTripOver(trip) ? trip.from_date : null;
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
