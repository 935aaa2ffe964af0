import { useEffect } from 'react';

import { useStore } from '@/core/tools/useStore';
import type { DayItinerary, Trip } from '@/records/trip';
import type { TripAddress } from '@/records/tripAddress';

import { applyEntries } from './applyEntries';
import { placeQueue, queuedEdits, shownEdits } from './placeQueue';
import { withEditedDays } from './withEditedDays';

/** What a page has loaded of a trip, with the traveller's changes that still wait on the phone. */
export function useQueuedEdits<S extends { trip: Trip | null; day: DayItinerary | null }>(
  trip: TripAddress,
  loaded: S,
): S {
  const queued = useStore(queuedEdits);
  const isRead = queued.entries !== null;
  useEffect(() => {
    if (!isRead)
      placeQueue
        .get()
        .catch((error) => console.warn('[Places] The queue could not be read:', error));
  }, [isRead]);
  const entries = shownEdits(queued, trip);
  return entries.length
    ? withEditedDays(loaded, (days) => applyEntries(days, entries).values())
    : loaded;
}
