import { withTimeout } from '@/core/client/networkErrors';
import { tripApi } from '@/core/client/tripApi';
import type { TripAddress } from '@/records/tripAddress';
import { tripCache } from '@/trips/copies/tripCache';
import { allDaysOf } from '@/trips/facts/tripDays';
import { dayKindOf } from '@/trips/facts/tripKind';
import { recentTrips } from '@/trips/open/recentTrips';

/** Nobody waits for a slow network to set out. */
const PATIENCE_MS = 2000;

/** As the phone knows it, at once. Undefined for a day that it doesn't know. */
export async function knownMeansOfDay(
  trip: TripAddress | null,
  dayId: number | null,
): Promise<string | null | undefined> {
  if (!trip?.id || !dayId) return null;
  const recent = recentTrips.get(trip);
  const saved = async () => (await tripCache.getTrip({ ...trip, id: trip.id! }))?.dayItineraries;
  const day =
    recent?.days.get(dayId) ??
    allDaysOf(recent?.trip).find(({ id }) => id === dayId) ??
    [...((await saved()) ?? new Map()).values()].find(({ id }) => id === dayId);
  return day && (day.transportation_mode ?? null);
}

/** As the phone knows it, or else the backend, if it answers soon: the trip may not be opened yet. */
export async function meansOfDay(
  trip: TripAddress | null,
  dayId: number | null,
): Promise<string | null> {
  const known = await knownMeansOfDay(trip, dayId);
  if (known !== undefined || !trip || !dayId) return known ?? null;
  const shown = recentTrips.get(trip)?.trip;
  // Where the days of a shared trip are kept, only its record tells.
  if (trip.type === 'public_trip' && !shown) return null;
  const asked = tripApi.getDayItinerary(dayId, dayKindOf(trip.type, shown));
  return (await withTimeout(asked, PATIENCE_MS).catch(() => null))?.transportation_mode ?? null;
}
