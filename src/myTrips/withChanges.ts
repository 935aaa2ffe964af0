import type { Trip, TripListItem } from '@/records/trip';

const PRICED = ['from_date', 'to_date', 'no_of_adults', 'no_of_kids'] as const;

/** Takes the backend's record of a changed trip, as far as the list knows its fields. */
export function withChanges(trip: TripListItem, changed: Trip): TripListItem {
  const known = Object.keys(trip).filter((field) => field in changed);
  const fields = Object.fromEntries(known.map((key) => [key, changed[key as keyof Trip]]));
  const isOther = PRICED.some(
    (field) => field in changed && (changed[field] ?? null) !== (trip[field] ?? null),
  );
  return {
    ...trip,
    ...fields,
    // The prices that were found are those of before.
    price_trackings_stale: changed.price_trackings_stale ?? (isOther || trip.price_trackings_stale),
    offline_stale: changed.updated_at ? trip.offline_available : trip.offline_stale,
  };
}
