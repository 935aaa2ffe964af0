import type { TripAddress } from '@/records/tripAddress';
import { tripCache } from '@/trips/copies/tripCache';
import { metresBetween, type Position } from '@/trips/facts/position';
import { allDaysOf } from '@/trips/facts/tripDays';
import { recentTrips } from '@/trips/open/recentTrips';
import { legModeOf, normalizeMode } from '@/trips/timing/legEstimates';

import type { GuidedMode } from '../panels/travelModes';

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

/** How one is led, and whether the plan takes a bus or train there, in which nobody is led. */
interface Means {
  mode: GuidedMode;
  isByTransit: boolean;
}

/** How one sets out on a day that names its means of travel: as its plan and its alarms count on it. */
export function meansOfTravel(dayMeans: string | null, from: Position | null, to: Position): Means {
  const mode = from ? legModeOf(metresBetween(from, to), dayMeans) : normalizeMode(dayMeans);
  if (mode === 'TRANSIT') return { mode: 'WALKING', isByTransit: true };
  const isGuided = mode === 'WALKING' || mode === 'BICYCLING';
  return { mode: isGuided ? mode : 'DRIVING', isByTransit: false };
}
