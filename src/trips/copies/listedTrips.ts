import { series } from '@/core/tools/series';
import { storedValue } from '@/core/tools/stored';
import type { TripListItem } from '@/records/trip';
import type { TripRef } from '@/records/tripAddress';

/** What a list can say of a trip that isn't on the phone. */
export type ListedTrip = Pick<
  TripListItem,
  'id' | 'name' | 'from_date' | 'to_date' | 'timezone' | 'no_of_days' | 'updated_at'
>;
interface Listed {
  userId: number;
  trips: ListedTrip[];
}

/** The first ones are those under way and those to come. */
const KEPT = 50;

const inOrder = series();
const stored = storedValue<Listed>({
  key: 'my_trips_listed',
  read: (value) => {
    const { userId, trips } = (value ?? {}) as Partial<Listed>;
    return typeof userId === 'number' && Array.isArray(trips) ? { userId, trips } : null;
  },
});

/** What the list of trips showed last, so that it can name them without a network too. */
export const listedTrips = {
  keep: (userId: number, shown: readonly TripListItem[]): Promise<void> =>
    inOrder(async () => {
      const trips = shown
        .slice(0, KEPT)
        .map(({ id, name, from_date, to_date, timezone, no_of_days, updated_at }) => ({
          id,
          name,
          from_date,
          to_date,
          timezone,
          no_of_days,
          updated_at,
        }));
      await stored.set({ userId, trips });
    }).catch((error) => console.warn('[MyTrips] Could not keep the list:', error)),

  of: (userId: number): Promise<ListedTrip[]> =>
    inOrder(stored.get).then(
      (found) => (found?.userId === userId ? found.trips : []),
      () => [],
    ),

  forget: ({ id }: TripRef): Promise<void> =>
    inOrder(async () => {
      const found = await stored.get();
      if (found?.trips.some((trip) => trip.id === id))
        await stored.set({ ...found, trips: found.trips.filter((trip) => trip.id !== id) });
    }),
};
