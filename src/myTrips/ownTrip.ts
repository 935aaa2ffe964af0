import { session } from '@/core/session/session';
import type { TripListItem, UserTrip } from '@/records/trip';
import { asOwnTrip } from '@/trips/facts/tripKind';

/** The list leaves out whose its trips are. */
export const ownTrip = (trip: TripListItem): UserTrip =>
  asOwnTrip(trip, session.store.getState().user?.id ?? 0);
