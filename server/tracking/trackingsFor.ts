import type { Backend } from '../core/backend';
import { airportsOf } from '../offers/flights/airports';
import { flightOffers, isTooNear } from '../offers/flights/flightSearch';
import { MOST_IN_ROOM } from '../offers/hotels/hotelSearch';
import { addDays, daysFromTo } from '../planner/guide/calendar';
import { allCities, placeById } from '../planner/guide/places';
import { type StoredDay, type StoredTrip, todayOn, tripsOf } from '../trips/trips';
import { flightSearchFor } from './findPrice';
import { leftToBook } from './leftToBook';
import { isBooked, tripContext } from './tripContext';
import type { TrackedFlight, TrackedStay } from './tracked';

/** One of the prices that belong to a trip. */
export interface TripTracking {
  /** What it is of the trip. It stays when dates, party or hotel change. */
  slot: string;
  tracked: TrackedFlight | TrackedStay;
}

/** Of children, where nobody has written how old they are. */
const USUAL_AGE = { flight: 5, hotel: 10 };

function partyOf({ record }: StoredTrip, kind: keyof typeof USUAL_AGE) {
  const children_ages = Array.from(
    { length: record.no_of_kids ?? 0 },
    (_, i) => record.children_ages?.[i] ?? USUAL_AGE[kind],
  );
  return { adults: Math.max(1, record.no_of_adults ?? 1), children_ages };
}

type Way = Pick<TrackedFlight, 'origin' | 'destination' | 'depart_date' | 'return_date'>;

function hasFlights({ origin, destination, depart_date: date }: Way): boolean {
  const [from, to] = [airportsOf(origin, null), airportsOf(destination, null)];
  // A place that nobody knows is said on its tracking, where it can be changed.
  if (!from.length || !to.length) return true;
  const search = { from, to, date, back: null, adults: 1, children: [], cabin: '', currency: null };
  return !isTooNear(search);
}

const flight = (way: Way, party: ReturnType<typeof partyOf>): TrackedFlight => ({
  kind: 'flight',
  ...way,
  one_way: !way.return_date,
  origin_iata: null,
  destination_iata: null,
  cabin_class: 'ECONOMY',
  flight_numbers: [],
  origin_lat: null,
  origin_lng: null,
  destination_lat: null,
  destination_lng: null,
  ...party,
});

/** Whoever flies through the night leaves on the evening before, to be there on the first day. */
function landingOn(date: string, tracked: TrackedFlight): TrackedFlight {
  const lands = (depart_date: string) => {
    const search = flightSearchFor({ ...tracked, depart_date, return_date: null }, 'USD');
    return flightOffers(search, 0).some(({ itineraries: [there] }) =>
      there.segments.at(-1)!.arrival.at.startsWith(date),
    );
  };
  const before = addDays(date, -1);
  return !lands(date) && lands(before) ? { ...tracked, depart_date: before } : tracked;
}

/** What of it isn't booked yet. There and back; one by one where the trip ends in another city than it begins in. */
function flightsFor(backend: Backend, trip: StoredTrip): TripTracking[] {
  const { arrival_city: first, departure_city: last } = tripContext(backend, trip.id);
  const { arrival_from: home, departure_to, from_date, to_date } = trip.record;
  if (!home || !first || !last) return [];
  const [depart_date, back, to] = [from_date!, to_date ?? from_date!, departure_to || home];
  const out = { origin: home, destination: first, depart_date };
  const isRoundTrip = first === last && to === home;
  const ways: [string, Way][] = isRoundTrip
    ? [['flight', { ...out, return_date: back }]]
    : [
        ['flight', { ...out, return_date: null }],
        ['way back', { origin: last, destination: to, depart_date: back, return_date: null }],
      ];
  return ways
    .filter(([, way]) => hasFlights(way))
    .flatMap(([slot, way]) => {
      const left = leftToBook(backend, trip.owner!, flight(way, partyOf(trip, 'flight')));
      if (!left) return [];
      const isThere = left.destination === first && left.origin === home;
      return [{ slot, tracked: isThere ? landingOn(depart_date, left) : left }];
    });
}

/** Where the trip sleeps in a known hotel, that one. */
function hotelFor(city: string, { record }: StoredDay) {
  const bed = record.location_for_sleep;
  const own = typeof bed === 'object' && bed?.id ? placeById(Number(bed.id)) : null;
  if (own?.type === 'hotel') return own.place;
  return allCities().find((each) => each.city === city)?.stays[0] ?? null;
}

function staysFor(backend: Backend, trip: StoredTrip): TripTracking[] {
  const days = tripsOf(backend).days(trip.id);
  const party = partyOf(trip, 'hotel');
  const firstDayOf = (checkin: string) => days[daysFromTo(trip.record.from_date!, checkin)];
  // Nights that are booked need no tracking.
  const stays = (tripContext(backend, trip.id).stays ?? []).filter(
    ({ checkin }) => !isBooked(firstDayOf(checkin)),
  );
  return stays.flatMap(({ city, checkin, checkout }, i) => {
    const hotel = hotelFor(city, firstDayOf(checkin));
    if (!hotel) return [];
    const before = stays.slice(0, i).filter((stay) => stay.city === city).length;
    const tracked: TrackedStay = {
      kind: 'hotel',
      hotel_id: String(hotel.id),
      hotel_name: hotel.name,
      destination: city,
      checkin,
      checkout,
      room_name: '',
      board: '',
      // As the search for a trip begins, if one holds them all: who wants more of them says so.
      rooms: Math.ceil((party.adults + party.children_ages.length) / MOST_IN_ROOM),
      ...party,
    };
    return [{ slot: `stay ${before + 1} in ${city}`, tracked }];
  });
}

/** Before it has dates, and once it has begun, there is nothing to book for a trip. */
export const isToBook = (backend: Backend, trip: StoredTrip): boolean =>
  !!trip.record.from_date && trip.record.from_date > todayOn(trip, backend.now());

/** The prices that are worth tracking for a trip as it is now. */
export const trackingsFor = (backend: Backend, trip: StoredTrip): TripTracking[] =>
  isToBook(backend, trip) ? [...flightsFor(backend, trip), ...staysFor(backend, trip)] : [];
