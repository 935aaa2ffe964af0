import type { FlightBooking } from '../../src/records/booking';
import type { FlightStopTime } from '../../src/records/flightOffer';
import { airportWith } from '../offers/flights/airports';
import { localDate, localTime } from '../offers/localTime';
import { cityOf } from '../planner/guide/places';
import type { BookedStay } from './bookedStay';

/** Whether it is past that time by the clocks of the airport. */
export const hasLeft = ({ iataCode, at }: FlightStopTime, now: number): boolean =>
  at.slice(0, 16) <= localTime(now, airportWith(iataCode)?.timeZone ?? 'UTC').slice(0, 16);

/** Whether the first flight has left, or the first night has been slept. */
export function hasBegun(
  booking: Pick<FlightBooking, 'offer_summary'> | { hotelId: number; hotel_summary: BookedStay },
  now: number,
): boolean {
  if ('hotel_summary' in booking) {
    const { checkin } = booking.hotel_summary;
    return checkin < localDate(now, cityOf(booking.hotelId)?.timezone ?? 'UTC');
  }
  const [first] = booking.offer_summary.slices;
  return !!first && hasLeft({ iataCode: first.origin, at: first.departing_at }, now);
}
