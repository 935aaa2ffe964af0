import { apiFetchJSON } from '@/core/client/apiFetch';
import { apiPath } from '@/core/client/path';
import { repeatable } from '@/core/client/repeatable';
import { session } from '@/core/session/session';
import { seriesByKey } from '@/core/tools/series';
import type { Trip } from '@/records/trip';
import { tellTripChanged } from '@/trips/open/changedTrips';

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

/** Whoever loads a trip to change it waits for what is still being saved. */
export const tripBasicsSaved = (tripId: number): Promise<void> =>
  inTurn(String(tripId), async () => undefined);
