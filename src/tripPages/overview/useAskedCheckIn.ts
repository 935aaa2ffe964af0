import { useEffect, useEffectEvent } from 'react';

import { pendingCheckInSheet } from '@/core/push/pendingMarks';
import { openWatchOverMe } from '@/safety/watch/openWatchOverMe';

import type { Overview } from './overview.types';

/** A notification has asked for a sign of life, and led to this trip. */
export function useAskedCheckIn(page: Overview | null): void {
  const tripId = page?.isOwner ? page.trip.id : null;
  const open = useEffectEvent(() => {
    if (page && tripId && pendingCheckInSheet.consume(tripId)) openWatchOverMe(page.trip);
  });
  useEffect(() => {
    open();
    return pendingCheckInSheet.onSet(() => open());
  }, [tripId]);
}
