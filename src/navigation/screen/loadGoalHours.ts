import { apiFetchJSON } from '@/core/client/apiFetch';
import { apiPath } from '@/core/client/path';
import { tripApi } from '@/core/client/tripApi';
import { session } from '@/core/session/session';
import { network } from '@/platform/network/network';
import type { DestinationDetails } from '@/records/destination';
import type { Trip } from '@/records/trip';
import type { TripRef } from '@/records/tripAddress';
import { getCachedDestinationDetails } from '@/trips/copies/caches/destinationCaches';
import { tripCache } from '@/trips/copies/tripCache';
import { recentTrips } from '@/trips/open/recentTrips';
import { zoneNear, zoneOfTrip } from '@/trips/timing/placeZones';

import type { GoalHours } from '../map/guidance';
import type { NavigationGoal } from './navigationGoal';

const whenOnline = async <T>(ask: () => Promise<T>): Promise<T | null> =>
  network.state().online ? ask().catch(() => null) : null;

/** From the trip's copy or the card of the place. After a start the phone may know neither. */
async function detailsOf(trip: TripRef | null, id: number): Promise<DestinationDetails | null> {
  const saved = trip && (await tripCache.getDestinationDetails(trip, id));
  if (saved?.parsed_open_hours?.has_hours) return saved;
  return (
    (await getCachedDestinationDetails(id)) ??
    saved ??
    whenOnline(() => apiFetchJSON<DestinationDetails | null>(apiPath`/destinations/${id}/details`))
  );
}

async function zoneOn(ref: TripRef, { at }: NavigationGoal): Promise<string | null> {
  const saved = await tripCache.getTrip(ref);
  if (saved) return zoneNear(at ?? {}, saved) ?? zoneOfTrip(saved);
  const address = { ...ref, userId: session.store.getState().user?.id };
  const trip: Trip | null =
    recentTrips.get(address)?.trip ?? (await whenOnline(() => tripApi.getTrip(address)));
  return trip?.timezone ?? null;
}

export async function loadGoalHours(goal: NavigationGoal): Promise<GoalHours> {
  const { trip, destinationId } = goal;
  const details = destinationId ? await detailsOf(trip, destinationId) : null;
  const hours = details?.parsed_open_hours;
  return {
    hours: hours?.has_hours ? hours : null,
    timezone: details?.timezone || (trip && (await zoneOn(trip, goal))),
  };
}
