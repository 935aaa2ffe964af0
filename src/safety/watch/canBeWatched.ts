import { session } from '@/core/session/session';
import type { UserTrip } from '@/records/trip';
import { isOwnTrip } from '@/trips/facts/tripKind';
import { isTripOver } from '@/trips/timing/tripDayNow';

/** Others can follow a trip of one's own until it is over. */
export const canBeWatched = (trip: UserTrip): boolean =>
  isOwnTrip(trip, session.store.getState().user?.id) &&
  !!(trip.from_date && trip.to_date) &&
  !isTripOver(trip);
