import { kilometres } from '../guide/distance';
import { onMostDays, windowsOn, type DayFrame } from '../guide/openHours';
import type { CityRecord, DayTrip, PlainTown } from '../guide/places.types';
import type { Leg, Wish } from '../reading/wish.types';
import { anyOf, plainText } from '../words/plainText';

const sameTownKm = 25;

/** What the guide of a city shows of a town nearby: Pena Palace of Sintra, for who is in Lisbon. */
function tripsTo(town: PlainTown, city: CityRecord, trips = city.day_trips): DayTrip[] {
  const named = new RegExp(anyOf([town.name]), 'u');
  return trips.filter(
    (trip) =>
      kilometres(trip, town) < sameTownKm && named.test(plainText(`${trip.name} ${trip.address}`)),
  );
}

const citiesOf = (places: { type: string }[]) =>
  (places as Leg['place'][]).flatMap((place) => (place.type === 'city' ? place.city : []));

/** What the guides of a trip's cities show of the towns to which it moves, however far from the cities. */
export const shownIn = (town: PlainTown, legs: Leg[]) =>
  citiesOf(legs.map(({ place }) => place)).flatMap((city) =>
    tripsTo(town, city, [...city.day_trips, ...(city.asked.day_trips ?? [])]).map((trip) => ({
      trip,
      city,
    })),
  );

/** Whoever is longer on the way wants to stay. */
export const longestWayOut = 90;

/** The towns of a wish that one sees from a city of it, and comes back to sleep. */
export function seenFromCity({ places, stays, own }: Wish) {
  if (own) return [];
  return places.flatMap((place, at) => {
    if (place.type !== 'town') return [];
    // "3 days in Madrid and 1 in Toledo", but two days have a night between them.
    const isLastDay = stays?.[at] === 1 && at === places.length - 1;
    if (stays && !isLastDay) return [];
    const ways = citiesOf(places).flatMap((city) =>
      tripsTo(place.town, city).map((trip) => ({ town: place.town, city, trip })),
    );
    const [nearest] = ways.sort((a, b) => a.trip.travel_minutes - b.trip.travel_minutes);
    return nearest && (isLastDay || nearest.trip.travel_minutes <= longestWayOut) ? nearest : [];
  });
}

/** A place of another city's guide, on a day in its town. */
export interface Shown {
  trip: DayTrip;
  city: CityRecord;
  visit: { from: number; to: number };
}

const shortestVisit = 120;

/** When one sees it, who has slept in its town or has come there by `start`; null when it is closed. */
export function visitInTown(trip: DayTrip, day: DayFrame, start: number, end: number) {
  for (const [open, close] of windowsOn(trip, onMostDays(day))) {
    const from = Math.ceil(Math.max(open, start) / 5) * 5;
    const to = Math.min(from + trip.minutes, close, end);
    if (to - from >= Math.min(trip.minutes, shortestVisit)) return { from, to };
  }
  return null;
}
