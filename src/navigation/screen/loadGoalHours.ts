import { getCachedDestinationDetails } from '@/trips/copies/caches/destinationCaches';
import { tripCache } from '@/trips/copies/tripCache';

import type { GoalHours } from '../map/guidance';
import type { NavigationGoal } from './navigationGoal';

/** As the phone knows them from the trip's copy or from the card of the place. */
export async function loadGoalHours({
  trip,
  destinationId,
}: NavigationGoal): Promise<GoalHours | null> {
  if (!destinationId) return null;
  const saved = trip && (await tripCache.getDestinationDetails(trip, destinationId));
  const details = saved?.parsed_open_hours?.has_hours
    ? saved
    : await getCachedDestinationDetails(destinationId);
  const hours = details?.parsed_open_hours;
  return hours?.has_hours ? { hours, timezone: details?.timezone } : null;
}
