import type { DayItinerary, Place } from '@/records/trip';
import type { Backend } from '../core/backend';
import { addDays, daysFromTo } from '../planner/guide/calendar';
import { kilometres } from '../planner/guide/distance';
import { placeRecord } from '../planner/guide/placeRecord';
import { cityOf, placeById } from '../planner/guide/places';
import { spotOf } from '../trips/day/stopEntries';
import { nightIndex, placeOf, unbooked } from '../trips/stops/dayEnds';
import { stopChangesOf } from '../trips/stops/stopChanges';
import { tripsOf, type BookedBed, type StoredDay, type StoredTrip } from '../trips/trips';
import { type Bookings, bookingsOf, type Kind } from './bookings';

type Bed = Omit<BookedBed, 'date'>;

/** Whoever sleeps further away has another night in mind. */
export const SAME_TOWN_KM = 30;

/** Of a hotel that nobody has found on the map only its town is known. */
function areNear(one: Place, other: Place): boolean {
  const [here, there] = [spotOf(one), spotOf(other)];
  return here && there ? kilometres(here, there) < SAME_TOWN_KM : one.city === other.city;
}

/** The nights of a room that is paid for in the app. */
function bedsOf(booking: Bookings['hotel']): BookedBed[] {
  const { hotelId, hotel_summary, hotel_confirmation_code: confirmation_number } = booking;
  const [found, city] = [placeById(hotelId), cityOf(hotelId)];
  if (booking.status !== 'booked' || found?.type !== 'hotel' || !city) return [];
  const { checkin, checkout } = hotel_summary;
  const place = placeRecord(found, city);
  return Array.from({ length: daysFromTo(checkin, checkout) }, (_, night) => ({
    date: addDays(checkin, night),
    place,
    stay: { source: 'booking', confirmation_number },
  }));
}

/** Where the trip was planned to sleep in the town of a bed. */
function plannedBed(backend: Backend, { plannedTrip }: StoredTrip, bed: Place): Bed | undefined {
  const days = tripsOf(backend).days(plannedTrip!);
  const beds = days.flatMap(({ record }) => {
    const night = record.destinations?.[nightIndex(record)];
    const { trip_day_destination_id: _row, ...stay } = record.stay ?? {};
    return night ? { place: placeOf(night), stay: unbooked(stay)! } : [];
  });
  return beds.find(({ place }) => areNear(place, bed));
}

function changeStay(backend: Backend, { id, tripId }: StoredDay, stay: DayItinerary['stay']): void {
  const trips = tripsOf(backend);
  const { record, ...day } = trips.day(id)!;
  trips.putDay({ ...day, record: { ...record, stay: { ...record.stay, ...stay } } });
  trips.put(trips.get(tripId)!);
}

function sleepIn(backend: Backend, { id }: StoredDay, { place, stay }: Bed): void {
  const changes = stopChangesOf(backend);
  // The night before may have changed this morning.
  const day = tripsOf(backend).day(id)!;
  const { destinations, stay: former } = day.record;
  const night = destinations![nightIndex(day.record)];
  const key = `booking ${stay.confirmation_number}`;
  // Whoever has removed the bed ends the day at a sight, which stays.
  if (!former) changes.add(day, key, place, destinations!.length);
  else if (night.stop_key !== place.stop_key)
    changes.setPlace(day, night.trip_day_destination_id!, key, place, 'night');
  changeStay(backend, day, stay);
}

/**
 * Each night of a trip is spent in the newest room that is paid for, else in that of its papers, and
 * else where it was planned. What the traveller has chosen or removed by hand stays, unless a room was
 * booked since: the `latest`.
 */
export function sleepAsBooked(backend: Backend, trip: StoredTrip, latest?: Bookings[Kind]): void {
  const rooms = bookingsOf(backend).ofUser(trip.owner!, 'hotel');
  const beds = [...rooms.flatMap(bedsOf), ...(trip.beds ?? [])];
  const number = latest && 'hotel_summary' in latest && latest.hotel_confirmation_code;
  backend.database.together(() => {
    for (const day of tripsOf(backend).days(trip.id)) {
      const { date, destinations, stay } = day.record;
      const night = destinations?.[nightIndex(day.record)];
      const bed = night && beds.find((one) => one.date === date && areNear(one.place, night));
      const { source, confirmation_number: code } = bed?.stay ?? {};
      const isThere = stay?.source === source && stay?.confirmation_number === code;
      const isByHand = !stay || stay.source === 'traveler';
      if (bed && !isThere && (!isByHand || code === number)) sleepIn(backend, day, bed);
      if (bed || stay?.source !== 'booking') continue;
      const planned = night && plannedBed(backend, trip, night);
      if (planned) sleepIn(backend, day, planned);
      else changeStay(backend, day, unbooked(stay));
    }
  });
}
