import type { Place, TripSection } from '../../../src/records/trip';
import type { Backend } from '../../core/backend';
import { tripWords, type TripWords } from '../../planner/words/tripWords';
import { titleIn, tellingOf } from '../hours/dayTitle';
import { toldOn } from '../hours/dayEntries';
import { tellDay } from '../hours/tellDay';
import { nameFor } from '../nameFor';
import { tripsOf, type StoredDay, type StoredTrip } from '../trips';
import { sayAgain, type SayAgain } from './sayAgain';

/** Towns are called as the traveller calls them. */
const placeIn = <P>(place: P, words: TripWords): P => {
  const { types, en_name } = (typeof place === 'object' && place ? place : {}) as Partial<Place>;
  return types?.includes('locality') && en_name ? { ...place, name: words.place(en_name) } : place;
};

function dayIn(day: StoredDay, trip: StoredTrip, words: TripWords, say: SayAgain): StoredDay {
  const { record, routePoint } = day;
  const { destinations, location_to_start, location_for_sleep } = record;
  const telling = tellingOf(trip);
  return {
    ...day,
    routePoint: placeIn(routePoint, words),
    record: {
      ...record,
      ...titleIn(record, toldOn(day), telling, words, say),
      details: tellDay(day, { ...telling, words }).record.details,
      destinations: destinations?.map((stop) => placeIn(stop, words)),
      location_to_start: placeIn(location_to_start, words),
      location_for_sleep: placeIn(location_for_sleep, words),
    },
  };
}

/** A chapter is called after its town, unless something else has named it. */
function titleOf({ title, region }: TripSection, before: TripWords, words: TripWords) {
  const town = region?.split(', ')[0] ?? '';
  return title === before.place(town) ? words.place(town) : title;
}

/** Writes the trips of a traveller in the language that they read now. Their own words stay. */
export function retellTrips(backend: Backend, owner: number, locale: string): void {
  const trips = tripsOf(backend);
  const words = tripWords(locale);
  const told = new Map<string, SayAgain>();
  for (const trip of [...trips.ofOwner(owner, 'user_trip'), ...trips.ofOwner(owner, 'trip')]) {
    const before = tripWords(trip.request.locale);
    if (trip.making || before.language === words.language) continue;
    const say = told.get(before.language) ?? sayAgain(before, words);
    told.set(before.language, say);
    for (const day of trips.days(trip.id)) trips.putDay(dayIn(day, trip, words, say));
    const { planned_reason } = trip.record;
    trips.put({
      ...trip,
      request: { ...trip.request, locale },
      record: {
        ...trip.record,
        name: nameFor(trip, words),
        planned_reason: planned_reason && say(planned_reason),
        trip_sections: trip.record.trip_sections?.map((section) => ({
          ...section,
          title: titleOf(section, before, words),
          description: section.description && say(section.description),
        })),
      },
    });
  }
}
