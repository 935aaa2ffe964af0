import type { DayItinerary, Trip, TripStop } from '@/records/trip';
import { tripCache } from '@/trips/copies/tripCache';
import type { TripExtras } from '@/trips/copies/tripBundle';

let stops = 0;

/** A place of a day, at some position of its own. */
export const stop = (name: string, more: Partial<TripStop> = {}): TripStop => {
  stops += 1;
  return { id: stops, name, latitude: 41.9, longitude: 12.4 + stops / 100, ...more };
};

interface Days {
  base?: 0 | 1;
  towns?: string[];
  /** What is told of each day, in HTML. */
  written?: string[];
}

/** Saves a trip with the names of its places by day. Its days are 100 * id + `day_index`. */
export function saveTrip(
  trip: Partial<Trip> & Pick<Trip, 'id'>,
  places: (string | TripStop)[][],
  { base = 1, towns, written, ...extras }: TripExtras & Days = {},
): Promise<void> {
  const days: DayItinerary[] = places.map((names, i) => ({
    id: trip.id * 100 + i + base,
    day_index: i + base,
    trip_region: towns?.[i],
    details: written?.[i],
    destinations: names.map((name) => (typeof name === 'string' ? stop(name) : name)),
  }));
  const whole = { type: 'user_trip', no_of_days: days.length, day_itineraries: days, ...trip };
  return tripCache.saveTrip(whole, days, extras);
}
