import { tripApi } from '@/core/client/tripApi';
import { adoptPendingAnonymousTrips } from '@/core/session/adoption';
import { session } from '@/core/session/session';
import type { Trip } from '@/records/trip';
import { asOwnTrip } from '@/trips/facts/tripKind';

/**
 * What a planned trip has become in the traveller's account, where it has an id of its own. Null for
 * somebody else's trip, and when it cannot be found out now.
 */
export async function ownTripOf(tripId: number): Promise<Trip | null> {
  try {
    // The sign-in moves it over by itself, but nobody waits for that.
    await adoptPendingAnonymousTrips({ quietly: true });
    const { user_trip_preference: own } = await tripApi.getTripStatus(tripId);
    const userId = session.store.getState().user?.id;
    return own?.id && userId ? asOwnTrip(own, userId) : null;
  } catch (error) {
    console.warn('[ownTripOf] It could not be found out:', error);
    return null;
  }
}
