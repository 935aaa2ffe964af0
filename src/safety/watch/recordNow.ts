import { withTimeout } from '@/core/client/networkErrors';
import type { UserTrip } from '@/records/trip';
import { fetchTrip } from '@/trips/open/fetchTrip';

/** Nobody who needs help, or is safe, waits longer for the backend. */
const PATIENCE_MS = 1000;

/** Another phone of the traveller may have changed who hears of a trip, and what they hear. */
export const recordNow = (trip: UserTrip): Promise<UserTrip> =>
  withTimeout(
    fetchTrip({ id: trip.id, type: 'user_trip', userId: trip.user_id }, 'user'),
    PATIENCE_MS,
  ).catch(() => trip);
