import type { TripAddress } from '@/records/tripAddress';
import { tripCache } from '@/trips/copies/tripCache';
import { metresBetween, type Position } from '@/trips/facts/position';
import { allDaysOf } from '@/trips/facts/tripDays';
import { recentTrips } from '@/trips/open/recentTrips';
import { normalizeMode } from '@/trips/timing/legEstimates';

import { type GuidedMode, normalizeTravelMode } from '../panels/travelModes';

/** What the phone knows of it: nobody waits for a network to set out. */
export async function meansOfDay(
  trip: TripAddress | null,
  dayId: number | null,
): Promise<string | null> {
  if (!trip?.id || !dayId) return null;
  const recent = recentTrips.get(trip);
  const saved = async () => (await tripCache.getTrip({ ...trip, id: trip.id! }))?.dayItineraries;
  const day =
    recent?.days.get(dayId) ??
    allDaysOf(recent?.trip).find(({ id }) => id === dayId) ??
    [...((await saved()) ?? new Map()).values()].find(({ id }) => id === dayId);
  return day?.transportation_mode ?? null;
}

/** So near one walks on any day, */
const SHORT_WALK_M = 1000;
/** and further than this on none. */
const LONGEST_WALK_M = 2500;

/** How one sets out on a day that names its means of travel. */
export function meansOfTravel(
  dayMeans: string | null,
  from: Position | null,
  to: Position,
): GuidedMode {
  const mode = normalizeTravelMode(normalizeMode(dayMeans));
  const metres = from ? metresBetween(from, to) : null;
  if (mode === 'BICYCLING' || metres === null) return mode;
  if (metres <= SHORT_WALK_M) return 'WALKING';
  return metres > LONGEST_WALK_M ? 'DRIVING' : mode;
}
