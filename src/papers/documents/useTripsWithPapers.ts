import { useEffect, useState } from 'react';

import { whileCurrent } from '@/core/tools/latest';

/** Trips whose papers are on the phone, whether or not the trip itself is. Looks while it is asked to. */
export function useTripsWithPapers(isAsked: boolean): readonly number[] {
  const [trips, setTrips] = useState<readonly number[]>([]);
  useEffect(() => {
    if (!isAsked) return;
    return whileCurrent((isCurrent) => {
      void import('./keptDocuments')
        .then(({ keptDocuments }) => keptDocuments.trips())
        .then(
          (found) => isCurrent() && setTrips(found),
          () => undefined,
        );
    });
  }, [isAsked]);
  return trips;
}
