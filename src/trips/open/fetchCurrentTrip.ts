import { tripApi } from '@/core/client/tripApi';
import type { Trip } from '@/records/trip';

import { fetchPublicTripData } from './fetchPublicTripData';

interface TripToFetch {
  id: number;
  type: string;
  userId?: number | null;
  shareToken?: string | null;
}

/** A trip of any kind, as the backend has it now. */
export function fetchCurrentTrip({ id, type, userId, shareToken }: TripToFetch): Promise<Trip> {
  if (type === 'public_trip' && shareToken) return fetchPublicTripData(shareToken);
  // A plain trip is asked for at its own address: at a user's its id means another trip.
  return tripApi.getTrip(id, { tripType: type, userId: type === 'trip' ? null : userId });
}
