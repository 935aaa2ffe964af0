import { apiFetchJSON } from '@/core/client/apiFetch';
import { apiPath } from '@/core/client/path';
import { session } from '@/core/session/session';
import type { Trip } from '@/records/trip';

/** Sends new dates or travellers of one of the traveller's trips. Answers the changed trip. */
export function saveTripBasics(tripId: number, body: object): Promise<Trip> {
  const { user } = session.store.getState();
  if (!user) return Promise.reject(new Error('Not signed in'));
  return apiFetchJSON(apiPath`/users/${user.id}/user_trip_preferences/${tripId}`, {
    method: 'PATCH',
    body: JSON.stringify(body),
  });
}
