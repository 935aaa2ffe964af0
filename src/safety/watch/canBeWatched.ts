import { session } from '@/core/session/session';
import type { UserTrip } from '@/records/trip';
import { isWatchOverMeEligible } from '@/trips/facts/tripDates';
import { isOwnTrip } from '@/trips/facts/tripKind';

/** Others can follow a trip of one's own until it is over. */
export const canBeWatched = (trip: UserTrip): boolean =>
  isOwnTrip(trip, session.store.getState().user?.id) &&
  isWatchOverMeEligible(trip.from_date, trip.to_date);
