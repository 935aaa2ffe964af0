import type { DayItinerary } from '../../src/records/trip';
import type { Call } from '../core/backend';
import { wordsFor } from '../core/caller';
import { tellingOf } from './day/dayTitle';
import { tellDay } from './day/tellDay';
import { tripsOf, type StoredDay } from './trips';

/** A day as the caller reads it. */
export function dayFor(call: Call, day: StoredDay): DayItinerary {
  const trip = tripsOf(call.get('backend')).get(day.tripId)!;
  return tellDay(day, tellingOf(trip, wordsFor(call))).record;
}
