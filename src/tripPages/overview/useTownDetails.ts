/*
 * Loads the details of a trip's towns, by which useOverview tells the date at the place. They come
 * from the network, or from the copy on the phone when the trip was opened offline, and are asked
 * for only while the trip is near and not watched.
 */
import { useLoaded } from '@/core/client/useLoaded';
import { useNow } from '@/core/ui/useNow';
import type { Trip } from '@/records/trip';
import type { TripAddress } from '@/records/tripAddress';
import { tripCache } from '@/trips/copies/tripCache';
import { isTripNear, localToday } from '@/trips/facts/tripDates';
import { allDaysOf } from '@/trips/facts/tripDays';
import { fetchTownDetails } from '@/trips/open/fetchTownDetails';
import type { KnownDetails } from '@/trips/timing/daysNear';

type Shown = { trip: Trip | null; offline: boolean };

/** What says which day it is on a trip under way. */
export function useTownDetails(
  { id, type }: TripAddress,
  { trip, offline }: Shown,
): KnownDetails | undefined {
  const today = useNow(localToday);
  const isNear = isTripNear(trip?.from_date, trip?.to_date, today);
  const load = async (): Promise<KnownDetails> => {
    if (!offline) return fetchTownDetails(allDaysOf(trip));
    // An address without an id, such as that of a public link, has no copy to look up. It ends
    // with an empty map, as does a copy without details.
    const copy = id ? await tripCache.getTrip({ id, type }) : null;
    return copy?.destinationDetails ?? new Map();
  };
  const isAsked = isNear && !trip?.is_watch_over_me;
  return useLoaded(isAsked ? load : null, [trip?.updated_at, offline]).data;
}
