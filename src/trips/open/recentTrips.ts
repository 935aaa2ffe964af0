import { session } from '@/core/session/session';
import { getCurrentLocale } from '@/core/texts/texts';
import { clock } from '@/platform/clock';
import type { DayItinerary, Trip } from '@/records/trip';
import type { TripAddress } from '@/records/tripAddress';
import { onTripChanged } from './changedTrips';

interface RecentTrip {
  trip: Trip;
  /** Days that were fetched one by one. */
  days: Map<number, DayItinerary>;
  offline: boolean;
  at: number;
}

export const TRIP_MEMORY_MS = 300_000;
const kept = new Map<string, RecentTrip>();

/** What one traveller saw in one language is for nobody else. */
const keyOf = ({ id, type, shareToken }: TripAddress): string =>
  [session.store.getState().user?.id, getCurrentLocale(), type, id, shareToken].join('\0');

/**
 * The trips whose days are being read. Stepping from day to day asks for the trip once in five
 * minutes, and a day that was loaded ahead shows at once.
 */
export const recentTrips = {
  get(address: TripAddress): RecentTrip | null {
    const found = kept.get(keyOf(address));
    if (!found || clock.now() - found.at <= TRIP_MEMORY_MS) return found ?? null;
    kept.delete(keyOf(address));
    return null;
  },

  keep(address: TripAddress, trip: Trip, offline = false): void {
    const days = offline ? undefined : recentTrips.get(address)?.days;
    kept.set(keyOf(address), { trip, days: days ?? new Map(), offline, at: clock.now() });
  },

  keepDay(address: TripAddress, day: DayItinerary): void {
    recentTrips.get(address)?.days.set(day.id, day);
  },

  /** The trip's days were changed elsewhere and may be gone. What is as new as the change stays. */
  forget(tripId: number, { unlessOf }: { unlessOf?: string | null } = {}): void {
    for (const [key, { trip }] of kept)
      if (trip.id === tripId && !(unlessOf && trip.updated_at === unlessOf)) kept.delete(key);
  },
};
onTripChanged((tripId) => recentTrips.forget(tripId));
