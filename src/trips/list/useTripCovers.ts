import { useEffect, useState } from 'react';

import type { TripListItem } from '@/records/trip';
import { coverPhotoOf } from '@/trips/overview/coverPhoto';
import { tripAtHand } from '@/trips/overview/tripAtHand';

import { addCovers, type TripCovers } from './tripCovers';

/**
 * The list brings no pictures, but a trip that was opened on this phone had some: its card shows one
 * from then on.
 */
export function useTripCovers(trips: readonly TripListItem[], userId: number): TripCovers {
  const [covers, setCovers] = useState<TripCovers>({});
  useEffect(() => {
    let gone = false;
    const seen = trips.flatMap(({ id }) => {
      const trip = tripAtHand('user_trip', id, userId);
      const photo = trip && coverPhotoOf(trip);
      return photo ? [[id, photo]] : [];
    });
    addCovers(Object.fromEntries(seen)).then(
      (all) => !gone && setCovers(all),
      (error) => console.warn('[MyTrips] Could not read the covers:', error),
    );
    return () => {
      gone = true;
    };
  }, [trips, userId]);
  return covers;
}
