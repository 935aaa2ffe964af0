import { apiFetchJSON } from '@/core/client/apiFetch';
import { apiPath } from '@/core/client/path';
import { repeatable } from '@/core/client/repeatable';
import { session } from '@/core/session/session';
import { seriesByKey } from '@/core/tools/series';
import type { DraftEditData } from '@/records/draft';
import type { Trip } from '@/records/trip';
import { onTripChanged, tellTripChanged } from '@/trips/open/changedTrips';

import { type DraftedTrip, userTripDraftsApi } from '../draft/userTripDraftsApi';

const inTurn = seriesByKey();

/**
 * Sends new facts of one of the traveller's trips. Answers the changed trip. Changes of one trip go
 * out one after another, so that the last answer is the newest.
 */
export const saveTripBasics = (tripId: number, body: object): Promise<Trip> =>
  inTurn(String(tripId), async () => {
    const { user } = session.store.getState();
    if (!user) throw new Error('Not signed in');
    const changed = await apiFetchJSON<Trip>(
      apiPath`/users/${user.id}/user_trip_preferences/${tripId}`,
      repeatable('PATCH', body),
    );
    tellTripChanged(tripId);
    return changed;
  });

/** Reads a trip to change it, with all that is being saved, also meanwhile. */
export async function readTripToEdit(trip: DraftedTrip): Promise<DraftEditData> {
  await inTurn(String(trip.id), async () => undefined);
  let isOld = false;
  const stop = onTripChanged((id) => void (isOld ||= id === trip.id));
  const found = await userTripDraftsApi.getEditData(trip).finally(stop);
  return isOld ? readTripToEdit(trip) : found;
}
