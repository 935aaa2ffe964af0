import { getStartFixAsync } from '@/core/location/position';
import { reverseGeocodeSafe } from '@/core/location/reverseGeocode';
import { session } from '@/core/session/session';
import { clock } from '@/platform/clock/clock';
import { location } from '@/platform/location/location';
import type { Position } from '@/platform/location/location.types';
import { getReadiness, type ReadinessTrip, refreshReadiness } from '@/saving/ready/tripReadiness';
import { makeBundle, openBundle } from '@/trips/copies/tripBundle';
import { tripCache } from '@/trips/copies/tripCache';
import { allDaysOf } from '@/trips/facts/tripDays';
import { fetchTownDetails } from '@/trips/open/fetchTownDetails';
import { fetchTrip } from '@/trips/open/fetchTrip';
import { countryNow } from '@/trips/timing/countryNow';

const HOUR_MS = 3_600_000;
const PATIENCE_MS = 3000;

/** Nobody is asked for it here. An older one may be from before the flight. */
async function recentPosition(): Promise<Position | null> {
  if ((await location.permission().catch(() => null)) !== 'granted') return null;
  return getStartFixAsync({ maxLastKnownAgeMs: HOUR_MS, timeoutMs: PATIENCE_MS });
}

/** Those that are under way or begin soon, the next one first. */
export async function comingTrips(): Promise<ReadinessTrip[]> {
  await refreshReadiness({ userId: session.store.getState().user?.id ?? null });
  return getReadiness().trips;
}

async function wholeTrip(id: number) {
  const saved = await tripCache.getTrip({ id, type: 'user_trip' }).catch(() => null);
  if (saved) return saved;
  const userId = session.store.getState().user?.id;
  const trip = await fetchTrip({ id, type: 'user_trip', userId }, 'user');
  const days = allDaysOf(trip);
  const details = await fetchTownDetails(days);
  return openBundle(makeBundle(trip, days, { details }, clock.now()));
}

/** Of the stop where the traveller is on the trip under way. */
async function countryOnTrip(at: Position | null): Promise<string | undefined> {
  for (const { id, active, countryCodes = [] } of await comingTrips()) {
    if (!active) continue;
    if (countryCodes.length === 1) return countryCodes[0];
    const trip = await wholeTrip(id).catch(() => null);
    const country = trip && countryNow(trip, at);
    if (country) return country;
  }
  return undefined;
}

/** Where the traveller is ("PT"): by their position, or else by today's stop of their trip. */
export async function countryHere(): Promise<string | undefined> {
  const at = await recentPosition();
  const place = at && (await reverseGeocodeSafe(at.latitude, at.longitude));
  return place?.isoCountryCode?.toUpperCase() ?? (await countryOnTrip(at));
}
