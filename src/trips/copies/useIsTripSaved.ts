import { useEffect, useState } from 'react';

import { whileCurrent } from '@/core/tools/latest';
import type { TripKind } from '@/records/trip';

import { tripCache } from './tripCache';

/** Whether a copy of the trip was on this phone when the view opened. */
export function useIsTripSaved(id: number | undefined, type: TripKind): boolean {
  const [isSaved, setSaved] = useState(false);
  useEffect(() => {
    if (!id) return;
    return whileCurrent((isCurrent) => {
      const look = tripCache.isTripCached({ id, type }).catch(() => false);
      void look.then((saved) => isCurrent() && setSaved(saved));
    });
  }, [id, type]);
  return isSaved;
}
