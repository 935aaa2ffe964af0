import type { Place, TripSection } from '../../../src/records/trip';
import type { Backend } from '../../core/backend';
import { tripWords, type TripWords } from '../../planner/words/tripWords';
import { titleIn, tellingOf } from '../hours/dayTitle';
import { readEntries } from '../hours/dayEntries';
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
  const { details, destinations, location_to_start, location_for_sleep } = record;
  const entries = readEntries(details ?? '', destinations ?? []);
  return {
    ...day,
    routePoint: placeIn(routePoint, words),
    record: {
      ...record,
      ...titleIn(record, entries, tellingOf(trip), words, say),
      details: details && say(details),
      destinations: destinations?.map((stop) => placeIn(stop, words)),
      location_to_start: placeIn(location_to_start, words),
      location_for_sleep: placeIn(location_for_sleep, words),
    },
  };
}

/** Days of a trip that were written for another `locale` than it has now. */
export function retoldDays(days: StoredDay[], trip: StoredTrip, locale?: string): StoredDay[] {
  const [before, words] = [tripWords(locale), tripWords(trip.request.locale)];
  if (before.language === words.language) return days;
  const say = sayAgain(before, words);
  return days.map((day) => dayIn(day, trip, words, say));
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
