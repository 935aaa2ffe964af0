import { useEffect, useState } from 'react';

import { storedValue } from '@/core/tools/stored';
import type { TripListItem } from '@/records/trip';
import { coverPhotoOf } from '@/trips/overview/coverPhoto';
import { tripAtHand } from '@/trips/overview/tripAtHand';

/** Addresses of pictures, by the id of their trip. */
export type TripCovers = Readonly<Record<number, string>>;

const stored = storedValue<TripCovers>({
  key: 'my_trips_covers',
  owner: 'account',
  read: (value) => (value && typeof value === 'object' ? (value as TripCovers) : null),
});

/**
 * The list brings no pictures, but a trip that was opened on this phone had some: its card shows one
 * from then on.
 */
export function useTripCovers(trips: readonly TripListItem[], userId: number): TripCovers {
  const [covers, setCovers] = useState<TripCovers>({});
  useEffect(() => {
    let gone = false;
    async function look(): Promise<void> {
      const known = (await stored.get()) ?? {};
      const seen = trips.flatMap(({ id }) => {
        const trip = tripAtHand('user_trip', id, userId);
        const photo = trip && coverPhotoOf(trip);
        return photo && photo !== known[id] ? [[id, photo]] : [];
      });
      const all = { ...known, ...Object.fromEntries(seen) };
      if (!gone) setCovers(all);
      if (seen.length) await stored.set(all);
    }
    look().catch((error) => console.warn('[MyTrips] Could not keep the covers:', error));
    return () => {
      gone = true;
    };
  }, [trips, userId]);
  return covers;
}
