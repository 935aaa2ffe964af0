import type { UserTrip } from '../../src/records/trip';
import type { Call } from '../core/backend';
import { tripFor } from './reports/tripReports';
import type { StoredTrip } from './trips';

/** A user trip as the forms read it that change it: with what is known of its plan and its owner. */
export function preferenceFor(call: Call, trip: StoredTrip): UserTrip {
  const answer = tripFor(call, trip);
  const { no_of_days, name } = answer;
  return {
    ...answer,
    trip: { ...answer.trip, no_of_days, name },
    user: { home_location: null, ...answer.user },
  };
}
