import { clock } from '@/platform/clock/clock';
import { tripCache } from '@/trips/copies/tripCache';

import { armPortAlarms } from './portAlarms';
import { buildPortAlarms } from './portTimes';

/** Calls a traveller back to the ship on all saved trips of their own, without one being open. */
export async function armSavedPortAlarms(userId: number): Promise<void> {
  for (const ref of await tripCache.getAllCachedTripIds()) {
    const { trip } = (ref.type === 'user_trip' && (await tripCache.getTrip(ref))) || {};
    if (trip?.user_id !== userId || !trip.agency_departure) continue;
    const { from_date, agency_departure } = trip;
    await armPortAlarms(ref.id, buildPortAlarms(ref.id, from_date, agency_departure, clock.now()));
  }
}
