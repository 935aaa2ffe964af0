import { apiPath } from '@/core/client/path';
import type { Trip } from '@/records/trip';

/**
 * Where the estimate of a trip is asked for. The id of a planned trip may be that of somebody's own
 * trip as well, so each is asked for where it belongs; a shared one may tell of no planned trip.
 */
export function costStatusPath(trip: Trip): string | null {
  const { id, type, user_id, trip_id, public_source } = trip;
  if (type === 'user_trip' && user_id && id)
    return apiPath`/users/${user_id}/user_trip_preferences/${id}/cost_estimation_status`;
  const isPlain = !type || type === 'trip' || public_source === 'trip';
  const planned = trip_id ?? (isPlain ? id : null);
  return planned ? apiPath`/trips/${planned}/cost_estimation_status` : null;
}
