import type { TripListItem } from '@/records/trip';

/** On which page of the backend's list each trip stood, and which pages have to be read again. */
export function tripPages() {
  const pageOf = new Map<number, number>();
  const outdated = new Set<number>();
  /** Trips that were missing on the page where they stood. */
  const moved = new Set<number>();
  let count = 1;
  const placeOf = ({ id }: Pick<TripListItem, 'id'>) => pageOf.get(id) ?? 1;

  return {
    /** How many were read. */
    count: () => count,

    /** The list may have changed since. */
    outdate(): void {
      for (let page = 1; page <= count; page++) outdated.add(page);
    },

    /** An outdated page with one of these trips. */
    outdated: (tripIds: readonly number[]): number | undefined =>
      tripIds.map((id) => placeOf({ id })).find((page) => outdated.has(page)),

    /**
     * Puts a page that was read among the trips shown. What it has no longer may have moved to the
     * next one, and stays until that is read too.
     */
    put(shown: readonly TripListItem[], read: TripListItem[], page: number): TripListItem[] {
      if (read.length) count = Math.max(count, page);
      else if (page === 1) count = 1;
      outdated.delete(page);
      const ids = new Set(read.map(({ id }) => id));
      const others = shown.filter(({ id }) => !ids.has(id));
      const left = others.filter((trip) => placeOf(trip) === page);
      for (const { id } of left) {
        pageOf.set(id, moved.has(id) || !outdated.has(page + 1) ? Infinity : page + 1);
        moved.add(id);
      }
      for (const id of ids) {
        pageOf.set(id, page);
        moved.delete(id);
      }
      const isAfter = (trip: TripListItem) => placeOf(trip) > page && placeOf(trip) <= count;
      return [...others.filter((trip) => placeOf(trip) < page), ...read, ...others.filter(isAfter)];
    },
  };
}
