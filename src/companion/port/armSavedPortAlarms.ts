import { clock } from '@/platform/clock/clock';
import type { TripRef } from '@/records/tripAddress';
import { tripCache } from '@/trips/copies/tripCache';

import { armPortAlarms } from './portAlarms';
import { buildPortAlarms } from './portTimes';

/** Calls a traveller back to the ship on saved trips of their own, without one being open. */
export async function armSavedPortAlarms(userId: number, trips?: TripRef[]): Promise<void> {
  for (const ref of trips ?? (await tripCache.getAllCachedTripIds())) {
    const { trip } = (ref.type === 'user_trip' && (await tripCache.getTrip(ref))) || {};
    if (trip?.user_id !== userId) continue;
    // A ship that calls nowhere any more calls nobody back.
    const { from_date, agency_departure } = trip;
    const alarms = buildPortAlarms(ref.id, from_date, agency_departure ?? {}, clock.now());
    await armPortAlarms(ref.id, alarms);
  }
}
