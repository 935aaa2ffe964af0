import { adoptPendingAnonymousTrips, rememberAnonymousTrip } from '@/core/session/adoption';
import { session } from '@/core/session/session';
import type { Trip } from '@/records/trip';
import { plannedTripIdOf } from '@/trips/facts/tripKind';

/** Notes a trip that nobody was signed in for, so that it comes along into the next account. */
export async function rememberOwnerless(trip: Trip): Promise<void> {
  if (trip.type === 'user_trip') return;
  await rememberAnonymousTrip(plannedTripIdOf(trip), trip.name);
  // Signed in while it was planned.
  if (session.store.getState().user) void adoptPendingAnonymousTrips({ quietly: true });
}
