import { session } from '@/core/session/session';
import type { TripRef } from '@/records/tripAddress';
import { getCachedDestinationDetails } from '@/trips/copies/caches/destinationCaches';
import { tripCache } from '@/trips/copies/tripCache';
import { recentTrips } from '@/trips/open/recentTrips';
import { resolveBundleTimezone } from '@/trips/timing/dayPlan';

import type { GoalHours } from '../map/guidance';
import type { NavigationGoal } from './navigationGoal';

async function zoneOfTrip(trip: TripRef): Promise<string | null> {
  const bundle = await tripCache.getTrip(trip);
  const saved = bundle && resolveBundleTimezone(bundle, bundle.trip.timezone ?? '');
  const userId = session.store.getState().user?.id;
  return saved || recentTrips.get({ ...trip, userId })?.trip.timezone || null;
}

/** As the phone knows them from the trip's copy or from the card of the place. */
export async function loadGoalHours({ trip, destinationId }: NavigationGoal): Promise<GoalHours> {
  const saved =
    trip && destinationId ? await tripCache.getDestinationDetails(trip, destinationId) : null;
  const details =
    saved?.parsed_open_hours?.has_hours || !destinationId
      ? saved
      : await getCachedDestinationDetails(destinationId);
  const hours = details?.parsed_open_hours;
  return {
    hours: hours?.has_hours ? hours : null,
    timezone: details?.timezone || saved?.timezone || (trip && (await zoneOfTrip(trip))),
  };
}
