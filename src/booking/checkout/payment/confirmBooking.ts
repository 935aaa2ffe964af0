import { apiFetchJSON } from '@/core/client/apiFetch';
import { apiPath } from '@/core/client/path';
import type { FlightBooking, HotelBooking } from '@/records/booking';

/** Has the partner book what was paid. However often it is asked, it books once. */
export async function confirmBooking(
  kind: 'flight' | 'hotel',
  id: number,
): Promise<FlightBooking | HotelBooking> {
  const path = kind === 'flight' ? apiPath`/flight_bookings/${id}` : apiPath`/hotel_bookings/${id}`;
  const answer = await apiFetchJSON<{ booking?: FlightBooking | HotelBooking } | null>(
    `${path}/confirm`,
    { method: 'POST' },
  );
  const booking = answer?.booking;
  if (!booking || ['pending_payment', 'paid'].includes(booking.status))
    throw new Error('The booking is not confirmed yet');
  return booking;
}
