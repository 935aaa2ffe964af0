import { tripApi } from '@/core/client/tripApi';
import { tripPath } from '@/trips/facts/tripPath';

import { voicePlans } from './voicePlans';

/** What was planned before there was an account is in it now, and can be changed there. */
export async function leadToOwnTrips(tripIds: readonly number[], plans = voicePlans) {
  await plans.load();
  for (const { historyId, phase, tripId } of plans.rows()) {
    if (phase !== 'planned' || !tripId || !tripIds.includes(tripId)) continue;
    try {
      const { user_trip_preference: own } = await tripApi.getTripStatus(tripId);
      if (own) plans.update(historyId, { href: tripPath(own), owned: true });
    } catch (error) {
      console.warn('[leadToOwnTrips] could not be found out:', error);
    }
  }
}
