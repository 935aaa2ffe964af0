import { apiFetchJSON } from '@/core/client/apiFetch';
import { apiPath } from '@/core/client/path';
import { repeatable } from '@/core/client/repeatable';
import type { FlightBooking, HotelBooking } from '@/records/booking';

import { BOOKING_PATHS, confirmBooking } from '../payment/confirmBooking';
import type { BookingRow } from './bookingRows';

type Booking = FlightBooking | HotelBooking;

export interface BookingList<B> {
  bookings: B[];
}

async function fetchList<B>(path: string): Promise<BookingList<B>> {
  const answer = await apiFetchJSON<Partial<BookingList<B>> | null>(path);
  return { bookings: answer?.bookings ?? [] };
}

/** What was paid on another phone, which never asked for the booking, is booked from here. */
const confirmed = <B extends Booking>(kind: BookingRow['kind'], booking: B): B | Promise<B> =>
  booking.status === 'paid'
    ? confirmBooking(kind, booking.id).then(
        (now) => now as B,
        () => booking,
      )
    : booking;

/** Guests have none, and the backend would refuse them. */
const listOf =
  <B extends Booking>(kind: BookingRow['kind']) =>
  async (account: number | null): Promise<BookingList<B>> => {
    if (!account) return { bookings: [] };
    const { bookings } = await fetchList<B>(BOOKING_PATHS[kind]);
    return { bookings: await Promise.all(bookings.map((one) => confirmed(kind, one))) };
  };

export const fetchFlightBookings = listOf<FlightBooking>('flight');
export const fetchHotelBookings = listOf<HotelBooking>('hotel');

/** Answers the booking as it is afterwards. */
export async function cancelBooking({ kind, id }: BookingRow): Promise<Booking | undefined> {
  try {
    const path = BOOKING_PATHS[kind] + apiPath`/${id}/cancel`;
    return (await apiFetchJSON<{ booking?: Booking } | null>(path, repeatable('POST')))?.booking;
  } catch (error) {
    // It may be cancelled, and only the answer was lost.
    const now = await fetchList<Booking>(BOOKING_PATHS[kind]).catch(() => null);
    const found = now?.bookings.find((one) => one.id === id);
    if (found?.status === 'cancelled') return found;
    throw error;
  }
}
