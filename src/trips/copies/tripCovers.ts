import { createStateStore } from '@/core/tools/createStateStore';
import { series } from '@/core/tools/series';
import { storedValue } from '@/core/tools/stored';
import type { TripRef } from '@/records/tripAddress';

/** Addresses of pictures, by the id of their trip. */
export type TripCovers = Readonly<Record<number, string>>;

const inOrder = series();
const stored = storedValue<TripCovers>({
  key: 'my_trips_covers',
  read: (value) => (value && typeof value === 'object' ? (value as TripCovers) : null),
});

/** Counts the changes: on a tablet, a trip is opened beside its card. */
export const coverChanges = createStateStore(0, { name: 'tripCovers' });

/** Answers all that are known. */
export const addCovers = (seen: TripCovers): Promise<TripCovers> =>
  inOrder(async () => {
    const known = (await stored.get()) ?? {};
    const all = { ...known, ...seen };
    if (Object.keys(seen).some((id) => seen[Number(id)] !== known[Number(id)])) {
      await stored
        .set(all)
        .then(() => coverChanges.replaceState(coverChanges.getState() + 1))
        .catch((error) => console.warn('[MyTrips] Could not keep the covers:', error));
    }
    return all;
  });

export const forgetCover = ({ id }: TripRef): Promise<void> =>
  inOrder(async () => {
    const { [id]: gone, ...others } = (await stored.get()) ?? {};
    if (gone) await stored.set(others);
  });
