import { useEffect, useEffectEvent } from 'react';

import { pendingAnimationTrip } from '@/core/push/pendingMarks';

import { playFilm } from '../frame/pageFilm';
import type { Overview } from './overview.types';

/** A notification has told of the trip's film, and led to this trip. */
export function useAskedFilm(page: Overview | null): void {
  const tripId = page?.trip.state === 'planned' ? page.trip.id : null;
  const open = useEffectEvent(() => {
    if (page && tripId && pendingAnimationTrip.consume(tripId)) playFilm(page);
  });
  useEffect(() => {
    open();
    return pendingAnimationTrip.onSet(() => open());
  }, [tripId]);
}
