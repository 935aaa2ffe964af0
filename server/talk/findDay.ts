import type { Call } from '../core/backend';
import { todayOf } from '../core/caller';
import type { TripWords } from '../planner/words/tripWords';
import { tripsOf } from '../trips/trips';
import { findTrips, tripOption, tripsOfCaller } from './findTrips';
import { todayOn, tripsOn } from './goingOn';

interface Asked {
  /** From 1, whatever the trip counts its own days from. */
  number: number;
  region: string;
  /** Of the whole trip. */
  days: number;
  tripId: number;
}

/** The day with a number in the trip that is meant, or the trips to choose from. */
export function findDay(call: Call, { number, region, days, tripId }: Asked, words: TripWords) {
  const own = tripsOfCaller(call);
  const current = tripsOn(own, todayOn(call, own, todayOf(call)));
  const named = region || days ? findTrips(call, region, days) : current.length ? current : own;
  const trips = tripId ? own.filter(({ id }) => id === tripId) : named;
  if (!trips.length) return { error: words.say('no_trip_found', {}) };
  const found = trips.flatMap((trip) => {
    const day = tripsOf(call.get('backend')).days(trip.id)[number - 1];
    return day ? [{ trip, day }] : [];
  });
  if (!found.length) {
    const count = Math.max(...trips.map(({ record }) => record.no_of_days ?? 0));
    return { error: words.say('no_such_day', { count }) };
  }
  const [{ day, trip }] = found as [(typeof found)[number]];
  if (found.length === 1) return { day_itinerary: { id: day.id, trip_id: trip.id } };
  return { trips: found.map((one) => tripOption(one.trip)), trips_count: found.length };
}
