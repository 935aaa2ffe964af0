/*
 * Fetches an account's flight and hotel bookings, and cancels one. Both kinds share the same code
 * and differ in their path. After a failed cancellation the list is asked before the error is
 * believed.
 */
import { apiFetchJSON } from '@/core/client/apiFetch';
import { apiPath } from '@/core/client/path';
import type { FlightBooking, HotelBooking } from '@/records/booking';

import type { BookingRow } from './bookingRows';

type Booking = FlightBooking | HotelBooking;

export interface BookingList<B> {
  bookings: B[];
}

const PATHS = { flight: '/flight_bookings', hotel: '/hotel_bookings' };

async function fetchList<B>(path: string): Promise<BookingList<B>> {
  // The answer may be null or lack its bookings, and both count as an empty list.
  const answer = await apiFetchJSON<Partial<BookingList<B>> | null>(path);
  return { bookings: answer?.bookings ?? [] };
}

/** Guests have none, and the backend would refuse them. */
const listOf =
  <B>(path: string) =>
  async (account: number | null): Promise<BookingList<B>> =>
    account ? fetchList<B>(path) : { bookings: [] };

export const fetchFlightBookings = listOf<FlightBooking>(PATHS.flight);
export const fetchHotelBookings = listOf<HotelBooking>(PATHS.hotel);

/** Answers the booking as it is afterwards. */
export async function cancelBooking({ kind, id }: BookingRow): Promise<Booking | undefined> {
  try {
    const path = PATHS[kind] + apiPath`/${id}/cancel`;
    return (await apiFetchJSON<{ booking?: Booking } | null>(path, { method: 'POST' }))?.booking;
  } catch (error) {
    // It may be cancelled, and only the answer was lost.
    const now = await fetchList<Booking>(PATHS[kind]).catch(() => null);
    // The list belongs to one kind, so the id alone is enough to find the booking.
    const found = now?.bookings.find((one) => one.id === id);
    if (found?.status === 'cancelled') return found;
    // The first error is thrown on, also when the list couldn't be fetched, so the caller learns
    // why the cancellation failed.
    throw error;
  }
}
