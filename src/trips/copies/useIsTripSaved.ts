import { useLoaded } from '@/core/client/useLoaded';
import type { TripKind } from '@/records/trip';

import { tripCache } from './tripCache';

/** Whether a copy of the trip was on this phone when the view opened. */
export function useIsTripSaved(id: number | undefined, type: TripKind): boolean {
  const look = id ? () => tripCache.isTripCached({ id, type }) : null;
  return useLoaded(look, [id, type]).data ?? false;
}
