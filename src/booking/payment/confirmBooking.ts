import { ApiError } from '@/core/client/apiError';
import { apiFetchJSON } from '@/core/client/apiFetch';
import { apiPath } from '@/core/client/path';
import { repeatable } from '@/core/client/repeatable';
import type { FlightBooking, HotelBooking } from '@/records/booking';

export const BOOKING_PATHS = { flight: '/flight_bookings', hotel: '/hotel_bookings' };

/**
 * Has the partner book what was paid. However often it is asked, it books once. Fails with the
 * booking's status as its code where that is still to come.
 */
export async function confirmBooking(
  kind: keyof typeof BOOKING_PATHS,
  id: FlightBooking['id'],
): Promise<FlightBooking | HotelBooking> {
  const answer = await apiFetchJSON<{ booking?: FlightBooking | HotelBooking } | null>(
    BOOKING_PATHS[kind] + apiPath`/${id}/confirm`,
    repeatable('POST'),
  );
  const booking = answer?.booking;
  if (!booking || ['pending_payment', 'paid'].includes(booking.status))
    throw new ApiError('The booking is not confirmed yet', 409, { error_code: booking?.status });
  return booking;
}
