import { useEffect, useState } from 'react';

import { whileCurrent } from '@/core/tools/latest';
import { useStore } from '@/core/tools/useStore';
import type { TripListItem } from '@/records/trip';
import { coverPhotoOf } from '@/trips/facts/coverPhoto';
import { replaceImageUrls } from '@/trips/copies/replaceImageUrls';
import { savedTrip } from '@/trips/open/savedTrip';

import { addCovers, coverChanges, type TripCovers } from '@/trips/copies/tripCovers';

async function savedCover(id: number): Promise<[number, string][]> {
  const trip = await savedTrip({ id, type: 'user_trip' }, { pictures: false });
  const photo = trip && coverPhotoOf(trip);
  return photo ? [[id, photo]] : [];
}

async function findCovers(trips: readonly TripListItem[]): Promise<TripCovers> {
  const known = await addCovers({});
  const unseen = trips.filter(({ id, offline_available }) => offline_available && !known[id]);
  if (!unseen.length) return replaceImageUrls(known);
  const saved = await Promise.all(unseen.map(({ id }) => savedCover(id)));
  return replaceImageUrls(await addCovers(Object.fromEntries(saved.flat())));
}

/**
 * The list brings no pictures, but a trip that was opened or saved on this phone had some: its card
 * shows one from then on, also without a network.
 */
export function useTripCovers(trips: readonly TripListItem[]): TripCovers {
  const [covers, setCovers] = useState<TripCovers>({});
  const changes = useStore(coverChanges);
  useEffect(
    () =>
      whileCurrent((isCurrent) => {
        findCovers(trips).then(
          (found) => isCurrent() && setCovers(found),
          (error) => console.warn('[MyTrips] Could not read the covers:', error),
        );
      }),
    [trips, changes],
  );
  return covers;
}
