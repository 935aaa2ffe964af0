import { useEffect, useState } from 'react';

import type { TripListItem } from '@/records/trip';
import { coverPhotoOf } from '@/trips/overview/coverPhoto';
import { replaceImageUrls } from '@/trips/overview/replaceImageUrls';
import { savedTrip } from '@/trips/overview/savedTrip';
import { tripAtHand } from '@/trips/overview/tripAtHand';

import { addCovers, type TripCovers } from './tripCovers';

async function savedCover(id: number): Promise<[number, string][]> {
  const trip = await savedTrip({ id, type: 'user_trip' }, { pictures: false });
  const photo = trip && coverPhotoOf(trip);
  return photo ? [[id, photo]] : [];
}

async function findCovers(trips: readonly TripListItem[], userId: number): Promise<TripCovers> {
  const seen = trips.flatMap(({ id }) => {
    const trip = tripAtHand('user_trip', id, userId);
    const photo = trip && coverPhotoOf(trip);
    return photo ? [[id, photo]] : [];
  });
  const known = await addCovers(Object.fromEntries(seen));
  const unseen = trips.filter(({ id, offline_available }) => offline_available && !known[id]);
  if (!unseen.length) return replaceImageUrls(known);
  const saved = await Promise.all(unseen.map(({ id }) => savedCover(id)));
  return replaceImageUrls(await addCovers(Object.fromEntries(saved.flat())));
}

/**
 * The list brings no pictures, but a trip that was opened or saved on this phone had some: its card
 * shows one from then on, also without a network.
 */
export function useTripCovers(trips: readonly TripListItem[], userId: number): TripCovers {
  const [covers, setCovers] = useState<TripCovers>({});
  useEffect(() => {
    let gone = false;
    findCovers(trips, userId).then(
      (found) => !gone && setCovers(found),
      (error) => console.warn('[MyTrips] Could not read the covers:', error),
    );
    return () => {
      gone = true;
    };
  }, [trips, userId]);
  return covers;
}
