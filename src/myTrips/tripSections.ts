import type { TripListItem } from '@/records/trip';

import { compareTexts, firstDayOf, lastDayOf } from '@/trips/facts/tripTimeStatus';
import { isTripOver } from '@/trips/timing/tripDayNow';

export const TRIP_SECTION_ORDER = ['watching', 'pinned', 'upcoming', 'past', 'undated'] as const;
export type TripSectionKey = (typeof TRIP_SECTION_ORDER)[number];

/** A trip under way counts as upcoming until its last day is over. */
export function tripBucket(trip: TripListItem, now: Date): TripSectionKey {
  if (trip.is_watched) return 'watching';
  if (trip.pinned) return 'pinned';
  if (!lastDayOf(trip)) return 'undated';
  return isTripOver(trip, now) ? 'past' : 'upcoming';
}

const byFirstDay = (a: Sorted, b: Sorted): number => compareTexts(firstDayOf(a), firstDayOf(b));

/** Only the upcoming trips are put in order here; the others keep that of the list. */
export function groupTripsIntoSections(trips: readonly TripListItem[], now: Date) {
  // Whether a trip is over takes a look at the calendar: once for each is enough.
  const buckets = trips.map((trip) => tripBucket(trip, now));
  return TRIP_SECTION_ORDER.map((key) => {
    const own = trips.filter((_, i) => buckets[i] === key);
    return { key, trips: key === 'upcoming' ? own.sort(byFirstDay) : own };
  }).filter((section) => section.trips.length > 0);
}

type Sorted = Pick<TripListItem, 'id' | 'pinned' | 'from_date' | 'to_date' | 'updated_at'>;

function tier(trip: Sorted, today: string): number {
  if (trip.pinned) return 0;
  return lastDayOf(trip) >= today ? 1 : 2;
}

const changedAt = (trip: Sorted): number => Date.parse(trip.updated_at ?? '') || 0;

/** The backend's order after a change of pins. The trip that was changed comes first of its kind. */
export function sortTripsPinnedFirst<T extends Sorted>(
  trips: readonly T[],
  today: string,
  promoteId?: number,
): T[] {
  return [...trips].sort((a, b) => {
    const rank = tier(a, today);
    return (
      rank - tier(b, today) ||
      (rank === 1 ? byFirstDay(a, b) : 0) ||
      Number(b.id === promoteId) - Number(a.id === promoteId) ||
      changedAt(b) - changedAt(a)
    );
  });
}
