import type { FlightBooking, HotelBooking } from '@/records/booking';

/** What the traveller names to the airline or the hotel. Empty where the partner has given nothing. */
export const referenceOf = (booking: Partial<FlightBooking & HotelBooking>): string =>
  booking.booking_reference ||
  booking.hotel_confirmation_code ||
  booking.liteapi_booking_id ||
  booking.duffel_order_id ||
  '';
