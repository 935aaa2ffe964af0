import { ApiError } from '@/core/client/apiError';
import { tripApi } from '@/core/client/tripApi';
import type { ImportAnswer } from '@/core/client/tripApiService';
import { getKickoffLocation } from '@/core/location/kickoffLocation';
import { isRefusal } from '@/core/outbox/sendingRules';
import type { Trip } from '@/records/trip';
import { plannedTripIdOf } from '@/trips/facts/tripKind';
import { askTripStatus } from '@/trips/open/tripStatus';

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

/**
 * What has become of a trip that the backend took and the phone lost from sight. Null when it came to
 * nothing; fails while nobody can say.
 */
export async function findTrip(begun: Trip): Promise<Trip | null> {
  const status = await askTripStatus({ tripId: plannedTripIdOf(begun) }).catch((error) => {
    if (isRefusal(error)) return null;
    throw error;
  });
  if (!status || status.state === 'plan_failed') return null;
  if (status.state !== 'planned') return begun;
  return { ...(status.user_trip_preference ?? status.trip_data ?? begun), state: 'planned' };
}

/** The same for what a traveller has from elsewhere. */
export async function importTrip(begin: () => Promise<ImportAnswer>): Promise<Trip> {
  const answer = await begin();
  const id = answer.trip_id ?? answer.trip?.trip_id;
  if (!id && answer.error) throw new ApiError(answer.error, 200, answer);
  if (!id) throw new TypeError('The import names no trip');
  return { id, type: 'trip' };
}
