import { joinInReadingOrder } from '@/core/ui/readingOrder';
import type { BookingStatus, FlightBooking, HotelBooking, HotelSummary } from '@/records/booking';
import type { FlightItinerary } from '@/records/flightOffer';

import { referenceOf } from '../payment/referenceOf';

interface Sum {
  amount: number;
  currency: string;
}

/** A booking of either kind, as the list shows it. */
export interface BookingRow {
  id: FlightBooking['id'];
  kind: 'flight' | 'hotel';
  status: BookingStatus;
  /** Empty where the partner has given none. */
  reference: string;
  /** Empty where nobody knows more than the kind. */
  title: string;
  /** "YYYY-MM-DD" */
  from?: string;
  to?: string;
  /** The flights of each way. None where the partner doesn't tell them. */
  ways: FlightItinerary[];
  stay?: HotelSummary;
  paid: Sum;
  /** Null where the partner hasn't said. */
  refundable: boolean | null;
  /** Null where nobody has said yet. */
  refund: Sum | null;
  createdAt: string;
}

const moneyOf = (booking: FlightBooking | HotelBooking) => ({
  paid: { amount: Number(booking.total_amount), currency: booking.currency },
  refundable: booking.refundable ?? null,
  refund:
    booking.status === 'cancelled' && (booking.refund_amount ?? null) !== null
      ? {
          amount: Number(booking.refund_amount),
          currency: booking.refund_currency || booking.currency,
        }
      : null,
});

/** Whoever flies there and back has been there, and not where they began. */
function journeyOf({ offer_summary: summary }: FlightBooking) {
  const slices = summary?.slices ?? [];
  if (!slices.length) return { title: '' };
  const [{ origin, destination, departing_at: from }] = slices;
  const last = slices.at(-1)!;
  const isReturn = last.destination === origin;
  const ends = [origin ?? '', (isReturn ? destination : last.destination) ?? ''];
  return {
    title: joinInReadingOrder(ends),
    from: from?.slice(0, 10),
    to: isReturn ? last.departing_at?.slice(0, 10) : undefined,
  };
}

export const normalizeFlight = (booking: FlightBooking): BookingRow => ({
  id: booking.id,
  kind: 'flight',
  status: booking.status,
  reference: referenceOf(booking),
  ...journeyOf(booking),
  ways: booking.itineraries ?? [],
  ...moneyOf(booking),
  createdAt: booking.created_at ?? '',
});

export const normalizeHotel = (booking: HotelBooking): BookingRow => ({
  id: booking.id,
  kind: 'hotel',
  status: booking.status,
  reference: referenceOf(booking),
  title: booking.hotel_summary?.name ?? '',
  from: booking.hotel_summary?.checkin,
  to: booking.hotel_summary?.checkout,
  ways: [],
  stay: booking.hotel_summary,
  ...moneyOf(booking),
  createdAt: booking.created_at ?? '',
});

/** "paid" is among them: whoever was charged looks for their money here. */
const SHOWN: BookingStatus[] = ['booked', 'cancelled', 'paid'];

/** The newest first. */
export const mergeBookings = (flights: FlightBooking[], hotels: HotelBooking[]): BookingRow[] =>
  [...flights.map(normalizeFlight), ...hotels.map(normalizeHotel)]
    .filter(({ status }) => SHOWN.includes(status))
    .sort((a, b) => b.createdAt.localeCompare(a.createdAt));

export const rowKey = ({ kind, id }: BookingRow): string => `${kind}-${id}`;

/** Nobody gives back what has been flown or slept. */
export const isCancellable = ({ status, from }: BookingRow, today: string): boolean =>
  status === 'booked' && (!from || from >= today);
