import { tripApi } from '@/core/client/tripApi';
import type { ImportAnswer } from '@/core/client/tripApiService';
import type { Trip } from '@/records/trip';

import { getKickoffLocation } from './kickoffLocation';

interface TripWish {
  query: string;
  focusTags?: readonly string[];
  /** As far as the traveller has said. */
  noOfDays?: number;
}

/** Asks the backend for a trip that somebody describes. */
export async function requestTrip({ query, focusTags = [], noOfDays }: TripWish): Promise<Trip> {
  const start = await getKickoffLocation().catch(() => null);
  const trip = await tripApi.createTrip({
    query,
    focus_tags: [...focusTags],
    lat: start?.latitude,
    lng: start?.longitude,
  });
  return { ...trip, no_of_days: trip.no_of_days ?? noOfDays };
}

/** The same for what a traveller has from elsewhere. */
export async function importTrip(begin: () => Promise<ImportAnswer>): Promise<Trip> {
  const { trip_id, trip } = await begin();
  const id = trip_id ?? trip?.trip_id;
  if (!id) throw new TypeError('The import names no trip');
  return { id, type: 'trip' };
}
