import type { Backend } from '../core/backend';
import { bookingsOf } from '../booking/bookings';
import { flownWays, isAbout, serves, type FlownWay } from '../booking/flownWays';
import type { Airport } from '../offers/flights/airports';
import { airportsFor } from './findPrice';
import type { Tracked, TrackedFlight, TrackedStay } from './tracked';

function seatsOn(ways: FlownWay[], from: Airport[], to: Airport[], date: string): number {
  const isSame = (way: FlownWay) =>
    isAbout(date, way) &&
    from.some((airport) => serves(way.departure, airport)) &&
    to.some((airport) => serves(way.arrival, airport));
  return ways.filter(isSame).reduce((sum, { adults }) => sum + adults, 0);
}

/** The way back of a flight, as one to be taken by itself. */
const wayBack = (tracked: TrackedFlight): TrackedFlight => ({
  ...tracked,
  origin: tracked.destination,
  destination: tracked.origin,
  origin_iata: tracked.destination_iata,
  destination_iata: tracked.origin_iata,
  origin_lat: tracked.destination_lat,
  origin_lng: tracked.destination_lng,
  destination_lat: tracked.origin_lat,
  destination_lng: tracked.origin_lng,
  depart_date: tracked.return_date!,
});

function flightLeft(tracked: TrackedFlight, ways: FlownWay[]): TrackedFlight | null {
  const [from, to] = [airportsFor(tracked, 'origin'), airportsFor(tracked, 'destination')];
  const { depart_date: date, return_date: back, adults } = tracked;
  const there = adults - seatsOn(ways, from, to, date);
  const home = back ? adults - seatsOn(ways, to, from, back) : 0;
  const left = Math.max(there, home);
  if (left <= 0) return null;
  if (there === adults && (!back || home === adults)) return tracked;
  const party = { adults: left, children_ages: left < adults ? [] : tracked.children_ages };
  if (there > 0 && home > 0) return { ...tracked, ...party };
  const way = there > 0 ? tracked : wayBack(tracked);
  return { ...way, ...party, return_date: null, one_way: true, flight_numbers: [] };
}

/** Whether this very hotel is paid for on all of its nights. */
const isSlept = (backend: Backend, owner: number, { hotel_id, checkin, checkout }: TrackedStay) =>
  bookingsOf(backend)
    .ofUser(owner, 'hotel')
    .filter(({ status, hotelId }) => status === 'booked' && `${hotelId}` === hotel_id)
    .some(({ hotel_summary: paid }) => paid.checkin <= checkin && checkout <= paid.checkout);

/** What of a flight or a stay is still to be bought. Null: nobody asks any more what it costs. */
export function leftToBook<T extends Tracked>(
  backend: Backend,
  owner: number,
  tracked: T,
): T | null {
  if (tracked.kind === 'hotel') return isSlept(backend, owner, tracked) ? null : tracked;
  if (tracked.kind !== 'flight') return tracked;
  const ways = flownWays(backend, owner);
  return ways.length ? (flightLeft(tracked, ways) as T | null) : tracked;
}
