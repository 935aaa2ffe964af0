import type { DayItinerary, Place } from '@/records/trip';
import type { Backend } from '../core/backend';
import { addDays, daysFromTo } from '../planner/guide/calendar';
import { kilometres } from '../planner/guide/distance';
import { placeRecord } from '../planner/guide/placeRecord';
import { cityOf, placeById } from '../planner/guide/places';
import { spotOf } from '../trips/day/stopEntries';
import { suggested } from '../trips/nightsOnDates';
import { nightIndex } from '../trips/stops/dayEnds';
import { stopChangesOf } from '../trips/stops/stopChanges';
import { tripsOf, type BookedBed, type StoredTrip } from '../trips/trips';
import { bookedStay } from './bookedStay';
import type { Bookings } from './bookings';

/** Whoever sleeps further away has another night in mind. */
export const SAME_TOWN_KM = 30;

/** Of a hotel that nobody has found on the map only its town is known. */
function areNear(one: Place, other: Place): boolean {
  const [here, there] = [spotOf(one), spotOf(other)];
  return here && there ? kilometres(here, there) < SAME_TOWN_KM : one.city === other.city;
}

const sourceOf = ({ hotel_confirmation_code: code }: Bookings['hotel']) => ({
  source: 'booking',
  confirmation_number: code,
});

type Stay = DayItinerary['stay'];

/** The nights of a room that was booked in the app. */
function bedsOf(booking: Bookings['hotel']): BookedBed[] {
  const paid = bookedStay(booking.hotel_summary);
  const [found, city] = [placeById(booking.hotelId ?? 0), cityOf(booking.hotelId ?? 0)];
  if (found?.type !== 'hotel' || !city || !paid) return [];
  const place = placeRecord(found, city);
  return Array.from({ length: daysFromTo(paid.checkin, paid.checkout) }, (_, night) => ({
    place,
    stay: { ...sourceOf(booking), booked_on: addDays(paid.checkin, night) },
  }));
}

/** Each night of a trip is spent in the first of these beds that is for it, where `mayGo` lets its own go. */
function sleepIn(
  backend: Backend,
  trip: StoredTrip,
  beds: BookedBed[],
  mayGo: (stay: Stay) => boolean,
): void {
  const { from_date } = trip.record;
  if (!from_date || !beds.length) return;
  const trips = tripsOf(backend);
  for (const [index, { id }] of trips.days(trip.id).entries()) {
    const date = addDays(from_date, index);
    const day = trips.day(id)!;
    const bed = day.record.destinations?.[nightIndex(day.record)];
    const booked =
      bed && beds.find(({ place, stay }) => stay.booked_on === date && areNear(place, bed));
    if (!booked || !mayGo(day.record.stay)) continue;
    const { place, stay } = booked;
    const { source, confirmation_number: number } = day.record.stay ?? {};
    if (source === 'booking' && number === stay.confirmation_number) continue;
    const key = `booking ${String(stay.confirmation_number)}`;
    const changes = stopChangesOf(backend);
    // Whoever has removed the bed ends the day at a sight, which stays.
    if (!day.record.stay) changes.add(day, key, place, day.record.destinations!.length);
    else if (bed.stop_key !== place.stop_key)
      changes.setPlace(day, bed.trip_day_destination_id!, key, place, 'night');
    const { record, ...changed } = trips.day(id)!;
    trips.putDay({ ...changed, record: { ...record, stay: { ...record.stay, ...stay } } });
    trips.put(trips.get(trip.id)!);
  }
}

/** The traveller's trips lead to the hotel that has just been booked for their nights. */
export function sleepWhereBooked(
  backend: Backend,
  owner: number,
  booking: Bookings['hotel'],
): void {
  for (const trip of tripsOf(backend).ofOwner(owner, 'user_trip'))
    sleepIn(backend, trip, bedsOf(booking), () => true);
}

/**
 * So does a trip that was planned or moved since: to the newest of them, also in place of the bed in the
 * papers that it was planned from. One that the traveller has chosen there stays.
 */
export function sleepAsBooked(
  backend: Backend,
  trip: StoredTrip,
  bookings: Bookings['hotel'][],
): void {
  const paid = bookings.filter(({ status }) => status === 'booked');
  const since = paid.filter(({ created_at }) => created_at > (trip.record.created_at ?? ''));
  const before = paid.filter((booking) => !since.includes(booking));
  const beds = [...since.flatMap(bedsOf), ...(trip.beds ?? []), ...before.flatMap(bedsOf)];
  // Of a bed that was booked for the trip behind a copy, nothing is said.
  const isOpen = (stay: Stay) =>
    !!stay && ((stay.source ?? 'suggested') === 'suggested' || !!stay.booked_on);
  backend.database.together(() => sleepIn(backend, trip, beds, isOpen));
}

/** Nobody holds a bed there any more: the hotel is one that the plan suggests. */
export function sleepAnywhere(backend: Backend, owner: number, booking: Bookings['hotel']): void {
  const { confirmation_number: code } = sourceOf(booking);
  const trips = tripsOf(backend);
  for (const trip of trips.ofOwner(owner, 'user_trip')) {
    const nights = trips
      .days(trip.id)
      .filter(({ record }) => record.stay?.confirmation_number === code);
    for (const { record, ...day } of nights)
      trips.putDay({ ...day, record: { ...record, stay: suggested(record.stay) } });
    if (nights.length) trips.put(trip);
  }
}
