import { useEffect, useEffectEvent } from 'react';

import { pendingAnimationTrip } from '@/core/push/pendingMarks';
import { allDaysOf } from '@/trips/facts/tripDays';

import { playFilm } from '../frame/pageFilm';
import type { Overview } from './overview.types';

/**
 * Somebody wants the film of the whole trip, and is led to its page for that. One that is open already
 * leaves it to the new one, which would cover the film.
 */
export function useAskedFilm(page: Overview | null): void {
  const tripId = page?.trip.state === 'planned' ? page.trip.id : null;
  const open = useEffectEvent(() => {
    if (!page || !tripId || !pendingAnimationTrip.consume(tripId)) return;
    // On the way of a single day's trip is one place: such a trip is that day.
    playFilm(page, { isWhole: allDaysOf(page.trip).length > 1 });
  });
  useEffect(() => open(), [tripId]);
}
