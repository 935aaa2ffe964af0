import { useEffect, useState } from 'react';

import { whileCurrent } from '@/core/tools/latest';

interface TripsWithPapers {
  documents: readonly number[];
  expenses: readonly number[];
}

async function find(): Promise<TripsWithPapers> {
  const [{ keptDocuments }, { keptExpenses }] = await Promise.all([
    import('@/papers/documents/keptDocuments'),
    import('./keptExpenses'),
  ]);
  const [documents, expenses] = await Promise.all([keptDocuments.trips(), keptExpenses.trips()]);
  return { documents, expenses };
}

/**
 * Trips whose documents and costs are on the phone, whether or not the trip itself is. Looks while it
 * is asked to.
 */
export function useTripsWithPapers(isAsked: boolean): TripsWithPapers {
  const [trips, setTrips] = useState<TripsWithPapers>({ documents: [], expenses: [] });
  useEffect(() => {
    if (!isAsked) return;
    return whileCurrent((isCurrent) => {
      find().then(
        (found) => isCurrent() && setTrips(found),
        () => undefined,
      );
    });
  }, [isAsked]);
  return trips;
}
