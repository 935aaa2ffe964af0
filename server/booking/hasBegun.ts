import { cityOf } from '../planner/guide/places';
import { airportWith } from '../offers/flights/airports';
import type { Bookings, Kind } from './bookings';

/** "2027-05-03T14:10" by the clocks of a place. */
const clockIn = (now: number, timeZone = 'UTC') =>
  new Date(now).toLocaleString('sv-SE', { timeZone }).slice(0, 16).replace(' ', 'T');

/** Whether the first flight has left, or the first night has been slept. */
export function hasBegun(booking: Bookings[Kind], now: number): boolean {
  if ('hotel_summary' in booking) {
    const { checkin } = booking.hotel_summary;
    return !!checkin && checkin < clockIn(now, cityOf(booking.hotelId ?? 0)?.timezone).slice(0, 10);
  }
  const [first] = booking.offer_summary.slices;
  if (!first) return false;
  return first.departing_at.slice(0, 16) <= clockIn(now, airportWith(first.origin)?.timeZone);
}
