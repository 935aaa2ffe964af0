import { knownAges } from '@/offers/fields/party';
import type { DayItinerary, Trip } from '@/records/trip';

/** What a trip's form edits, but for its dates: those are saved apart. */
export type TripFacts = {
  name: string;
  arrival_from: string;
  arrival_to: string;
  departure_from: string;
  departure_to: string;
  no_of_adults: number;
  no_of_kids: number;
  children_ages?: number[];
  focus_tags: string[];
};

/** One flies to a city, and not to its first sight. */
function firstCityOf(day: DayItinerary | undefined) {
  const place = day?.destinations?.[0];
  return place?.city || place?.name;
}

/** For flights that nobody has named yet: the traveller's home, and where the first and the last day begin. */
export function offeredFlights(trip: Trip): Partial<TripFacts> {
  const home = trip.user?.home_location;
  const first = trip.day_itineraries?.[0];
  const last = trip.day_itineraries?.at(-1);
  const offered = {
    ...(first?.needs_arrival_flight && { arrival_from: home, arrival_to: firstCityOf(first) }),
    ...(last?.needs_departure_flight && { departure_from: firstCityOf(last), departure_to: home }),
  };
  const isOpen = ([end, place]: [string, unknown]) => !!place && !trip[end as keyof typeof offered];
  return Object.fromEntries(Object.entries(offered).filter(isOpen));
}

/** What is known of a trip. */
export const tripFactsOf = (trip: Trip): TripFacts => ({
  name: trip.name ?? '',
  arrival_from: trip.arrival_from ?? '',
  arrival_to: trip.arrival_to ?? '',
  departure_from: trip.departure_from ?? '',
  departure_to: trip.departure_to ?? '',
  no_of_adults: trip.no_of_adults || 2,
  no_of_kids: trip.no_of_kids ?? 0,
  children_ages: knownAges(trip),
  focus_tags: trip.focus_tags ?? [],
});

export const changedFacts = (
  before: Partial<TripFacts>,
  now: Partial<TripFacts>,
): Partial<TripFacts> =>
  Object.fromEntries(
    Object.entries(now).filter(
      ([fact, value]) => String(value) !== String(before[fact as keyof TripFacts]),
    ),
  );

/** A trip can't do without a name: while the field is empty, it keeps the one it has. */
export const factsSaveBody = ({ name, ...facts }: Partial<TripFacts>) => ({
  user_trip_preference: { ...(name?.trim() && { name }), ...facts },
});
