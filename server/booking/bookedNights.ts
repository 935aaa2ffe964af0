import type { DayItinerary, TripStop } from '@/records/trip';
import type { Backend } from '../core/backend';
import { addDays } from '../planner/guide/calendar';
import { kilometres } from '../planner/guide/distance';
import { placeRecord } from '../planner/guide/placeRecord';
import { cityOf, placeById } from '../planner/guide/places';
import { nightIndex } from '../trips/stops/dayEnds';
import { stopChangesOf } from '../trips/stops/stopChanges';
import { tripsOf, type StoredTrip } from '../trips/trips';
import { bookedStay } from './bookedStay';
import type { Bookings } from './bookings';

/** Whoever sleeps further away has another night in mind. */
export const SAME_TOWN_KM = 30;

const sourceOf = ({ hotel_confirmation_code: code }: Bookings['hotel']) => ({
  source: 'booking',
  confirmation_number: code,
});

type Stay = DayItinerary['stay'];

/** The nights of a trip for which a hotel is booked are spent there, where `mayGo` lets their bed go. */
function sleepThere(
  backend: Backend,
  trip: StoredTrip,
  booking: Bookings['hotel'],
  mayGo: (stay: Stay) => boolean,
): void {
  const paid = bookedStay(booking.hotel_summary);
  const { from_date } = trip.record;
  const [found, city] = [placeById(booking.hotelId ?? 0), cityOf(booking.hotelId ?? 0)];
  if (found?.type !== 'hotel' || !city || !from_date || !paid) return;
  const hotel = placeRecord(found, city);
  const trips = tripsOf(backend);
  const isNear = ({ latitude, longitude }: TripStop) =>
    kilometres(found.place, { lat: Number(latitude), lng: Number(longitude) }) < SAME_TOWN_KM;
  for (const [index, { id }] of trips.days(trip.id).entries()) {
    const date = addDays(from_date, index);
    const day = trips.day(id)!;
    const bed = day.record.destinations?.[nightIndex(day.record)];
    if (date < paid.checkin || date >= paid.checkout || !bed || !isNear(bed)) continue;
    if (!mayGo(day.record.stay)) continue;
    const key = `booking ${booking.id}`;
    const changes = stopChangesOf(backend);
    // Whoever has removed the bed ends the day at a sight, which stays.
    if (!day.record.stay) changes.add(day, key, hotel, day.record.destinations!.length);
    else if (bed.stop_key !== hotel.stop_key)
      changes.setPlace(day, bed.trip_day_destination_id!, key, hotel, 'night');
    const { record, ...changed } = trips.day(id)!;
    const stay = { ...record.stay, ...sourceOf(booking), booked_on: date };
    trips.putDay({ ...changed, record: { ...record, stay } });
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
    sleepThere(backend, trip, booking, () => true);
}

/** So does a trip that was planned or moved since. A bed that the traveller has chosen there stays. */
export function sleepAsBooked(
  backend: Backend,
  trip: StoredTrip,
  bookings: Bookings['hotel'][],
): void {
  const paid = bookings.filter(({ status }) => status === 'booked');
  // Of a bed that was booked for the trip behind a copy, nothing is said.
  const isOpen = (stay: Stay) => !!stay && (stay.source ?? 'suggested') === 'suggested';
  backend.database.together(() => {
    for (const booking of paid) sleepThere(backend, trip, booking, isOpen);
  });
}

/** Nobody holds a bed there any more: the hotel is one that the plan suggests. */
export function sleepAnywhere(backend: Backend, owner: number, booking: Bookings['hotel']): void {
  const { confirmation_number: code } = sourceOf(booking);
  const trips = tripsOf(backend);
  for (const trip of trips.ofOwner(owner, 'user_trip')) {
    const nights = trips
      .days(trip.id)
      .filter(({ record }) => record.stay?.confirmation_number === code);
    for (const { record, ...day } of nights) {
      const { booked_on: _night, confirmation_number: _number, ...bed } = record.stay!;
      const stay = { ...bed, source: 'suggested' };
      trips.putDay({ ...day, record: { ...record, stay } });
    }
    if (nights.length) trips.put(trip);
  }
}
