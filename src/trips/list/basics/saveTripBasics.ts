import { apiFetchJSON } from '@/core/client/apiFetch';
import { apiPath } from '@/core/client/path';
import { session } from '@/core/session/session';
import type { Trip } from '@/records/trip';
import { tellTripChanged } from '@/trips/store/changedTrips';

/** Sends new dates or travellers of one of the traveller's trips. Answers the changed trip. */
export async function saveTripBasics(tripId: number, body: object): Promise<Trip> {
  const { user } = session.store.getState();
  if (!user) throw new Error('Not signed in');
  const path = apiPath`/users/${user.id}/user_trip_preferences/${tripId}`;
  const changed = await apiFetchJSON<Trip>(path, { method: 'PATCH', body: JSON.stringify(body) });
  tellTripChanged(tripId);
  return changed;
}
