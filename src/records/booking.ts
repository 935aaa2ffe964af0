import type { FlightItinerary, Party } from './flightOffer';

/** "paid": the card was charged, and the partner hasn't confirmed yet. */
export type BookingStatus = 'pending_payment' | 'paid' | 'booked' | 'failed' | 'cancelled';

interface Booking {
  id: number | string;
  status: BookingStatus;
  currency: string;
  /** What the card was charged. */
  total_amount: number;
  /** Whether money comes back when it is cancelled. Missing where nobody has said. */
  refundable?: boolean | null;
  refund_amount?: number | null;
  refund_currency?: string | null;
  created_at: string;
}

/** A flight that was paid for in the app. */
export interface FlightBooking extends Booking {
  /** The airline's own. */
  booking_reference?: string | null;
  duffel_order_id?: string | null;
  offer_summary: {
    /** In the order of travel. */
    slices: { origin: string; destination: string; departing_at: string }[];
  };
  /** The way there first: the hours and the number of each flight. */
  itineraries?: FlightItinerary[];
}

export interface HotelSummary {
  name: string;
  /** "YYYY-MM-DD" */
  checkin?: string;
  checkout?: string;
  /** "Double room", as the traveller has read it. */
  room?: string;
  /** What one gets to eat. */
  board?: string;
  /** Who sleeps in which room. */
  party?: Party[];
}

/** A hotel room that was paid for in the app. */
export interface HotelBooking extends Booking {
  hotel_confirmation_code?: string | null;
  liteapi_booking_id?: string | null;
  hotel_summary: HotelSummary;
}

/** One of those who fly, as the airline wants to know them. */
export interface FlightPassenger {
  title: 'mr' | 'ms';
  gender: 'm' | 'f';
  given_name: string;
  family_name: string;
  /** "YYYY-MM-DD" */
  born_on: string;
  email: string;
  phone_number: string;
}

/** Kept with the account, for the next booking. Email and phone may be empty. */
export interface SavedPassenger extends FlightPassenger {
  id: number | string;
}

export interface HotelGuest {
  given_name: string;
  family_name: string;
  email: string;
}

export interface FlightBookingRequest {
  offer_id: string;
  passengers: FlightPassenger[];
}

export interface HotelBookingRequest {
  offer_id: string;
  guests: HotelGuest[];
  /** At most 8. */
  occupancy: number;
  hotel_summary: HotelSummary;
}

/** What a booking begins with: the secret opens the payment sheet for it. */
export interface BookingAnswer<B> {
  booking: B;
  client_secret: string;
}
