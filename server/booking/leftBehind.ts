import { Hono } from 'hono';
import type { DateFitAlert } from '../../src/records/timingAlert';
import type { UserTrip } from '../../src/records/trip';
import { adding } from '../core/adding';
import type { Backend, ServerEnv } from '../core/backend';
import { wordsFor } from '../core/caller';
import { kilometres } from '../planner/guide/distance';
import { placeById } from '../planner/guide/places';
import type { TripWords } from '../planner/words/tripWords';
import { tripsOf, type StoredTrip } from '../trips/trips';
import { bookingsOf } from './bookings';
import { paidWays, serves } from './flownWays';
import { hasBegun } from './hasBegun';
import { spotOf } from './tripFlights';

/** Whoever sleeps further away has another night in mind. */
const SAME_TOWN_KM = 30;

/** What is paid for where the trip goes, and on none of the traveller's trips any more: its dates have changed. */
function leftBehind(backend: Backend, trip: StoredTrip, words: TripWords): DateFitAlert[] {
  const { owner, record } = trip;
  const hotels = bookingsOf(backend).ofUser(owner!, 'hotel');
  const ways = paidWays(backend, owner!);
  if (!record.from_date || (!hotels.length && !ways.length)) return [];
  const trips = tripsOf(backend);
  const spots = trips.days(trip.id).map(spotOf);
  const all = trips.ofOwner(owner!, 'user_trip').map(({ record: { from_date, to_date } }) => ({
    from: from_date ?? '',
    to: to_date ?? '',
  }));
  const tell = (place: string, date: string) => ({
    day: 1,
    kind: 'booking',
    reason: words.say('paid_for_other_dates', { place, date: words.date(date) }),
  });
  const stays = hotels
    .filter((one) => one.status === 'booked' && !hasBegun(one, backend.now()))
    .flatMap(({ hotelId, hotel_summary: { name = '', checkin = '', checkout = '' } }) => {
      const hotel = placeById(hotelId ?? 0)?.place;
      const isThere = !!hotel && spots.some((spot) => kilometres(spot, hotel) < SAME_TOWN_KM);
      return isThere && !all.some(({ from, to }) => from <= checkin && checkout <= to)
        ? tell(name, checkin)
        : [];
    });
  const today = new Date(backend.now()).toISOString().slice(0, 10);
  const flights = ways.flatMap(({ departure, arrival, number }) => {
    const [from, to] = [departure.at.slice(0, 10), arrival.at.slice(0, 10)];
    if (from < today) return [];
    const isThere = [departure, arrival].some((end) => spots.some((spot) => serves(end, spot)));
    return isThere && !all.some((one) => one.from <= to && from <= one.to)
      ? tell(number, from)
      : [];
  });
  return [...stays, ...flights];
}

/** Stands before the trips' own routes. */
export const leftBehindRoutes = new Hono<ServerEnv>().use(
  '/users/:userId/user_trip_preferences/:preferenceId{\\d+}',
  adding<UserTrip>((call, answer) => {
    const backend = call.get('backend');
    const trip = tripsOf(backend).get(answer.id);
    if (answer.state !== 'planned' || !trip) return answer;
    return { ...answer, date_fit_alerts: leftBehind(backend, trip, wordsFor(call)) };
  }),
);
