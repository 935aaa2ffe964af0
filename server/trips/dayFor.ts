/*
 * Turns a stored day into what the caller reads, with their own wishes and language applied.
 */
import type { DayItinerary } from '../../src/records/trip';
import type { Call } from '../core/backend';
import { wordsFor } from '../core/caller';
import { tellingOf } from './day/dayTitle';
import { tellDay } from './day/tellDay';
import { readBy } from './ownWishes';
import { tripsOf, type StoredDay } from './trips';

/** A day as the caller reads it. */
export function dayFor(call: Call, day: StoredDay): DayItinerary {
  const trips = tripsOf(call.get('backend'));
  // The day passed in replaces its stored version, so changes not yet saved, such as alerts, are
  // told too.
  const all = trips.days(day.tripId).map((one) => (one.id === day.id ? day : one));
  const { trip, days } = readBy(call.get('account')?.id ?? null, trips.get(day.tripId)!, all);
  const read = days.find(({ id }) => id === day.id)!;
  return tellDay(read, tellingOf(trip, wordsFor(call))).record;
}
