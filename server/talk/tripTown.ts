import type { Call } from '../core/backend';
import { todayOf } from '../core/caller';
import { cityOf } from '../planner/guide/places';
import type { CityRecord } from '../planner/guide/places.types';
import { tripsOf } from '../trips/trips';
import { tripsOfCaller } from './findTrips';
import { todayOn, tripsOn } from './goingOn';

/** Where somebody is on a trip, or will be. */
export interface TripTown {
  city?: CityRecord | null;
  /** They aren't there yet: who needs help now needs it elsewhere. */
  isAhead?: boolean;
  /** "YYYY-MM-DD", the first day of their trip. */
  from?: string | null;
  /** From 1, where it isn't this one. */
  month?: number;
}

/** The first town of the caller's trip that is under way, and without one of the next. */
export function tripTown(call: Call): TripTown {
  const trips = call.get('account') ? tripsOfCaller(call) : [];
  const today = todayOn(call, trips, todayOf(call));
  const [now] = tripsOn(trips, today);
  const trip = now ?? trips.find(({ record }) => !record.from_date || record.from_date > today);
  if (!trip) return {};
  const days = tripsOf(call.get('backend')).days(trip.id);
  const stops = days.flatMap(({ record }) => record.destinations ?? []);
  const { from_date: from, planned_month: planned } = trip.record;
  const month = now ? 0 : Number(from ? from.slice(5, 7) : planned);
  return {
    city: stops.map(({ id }) => cityOf(Number(id))).find((city) => !!city),
    isAhead: !now,
    from,
    ...(month && { month }),
  };
}
