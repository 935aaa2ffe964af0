import type { Backend } from '../../core/backend';
import { tripWords } from '../../planner/words/tripWords';
import { namedIn } from '../day/tellDay';
import { tripsOf } from '../trips';

/**
 * Trips are told in the language of whoever reads them, but phones keep copies in that of before: all
 * trips of the traveller count as changed, so that they are fetched again.
 */
export function retellTrips(backend: Backend, owner: number, locale: string): void {
  const trips = tripsOf(backend);
  const words = tripWords(locale);
  for (const trip of [...trips.ofOwner(owner, 'user_trip'), ...trips.ofOwner(owner, 'trip')]) {
    if (trip.making || tripWords(trip.request.locale).language === words.language) continue;
    for (const day of trips.days(trip.id)) trips.putDay(namedIn(day, words));
    trips.put({ ...trip, request: { ...trip.request, locale } });
  }
}
