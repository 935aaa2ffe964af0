import { tripApi } from '@/core/client/tripApi';
import type { Trip } from '@/records/trip';
import type { KnownTrip } from '@/records/tripAddress';

import { fetchPublicTripData } from './fetchPublicTripData';
import { tripNews } from './tripNews';

/** A trip of any kind, as the backend has it now. */
export async function fetchCurrentTrip(trip: KnownTrip): Promise<Trip> {
  const isShared = trip.type === 'public_trip' && !!trip.shareToken;
  const found = await (isShared ? fetchPublicTripData(trip.shareToken!) : tripApi.getTrip(trip));
  if (found) tripNews.hear(trip, found);
  return found;
}
