import type { FlightBooking, HotelBooking } from '@/records/booking';
import { LEFT_AFTER_FEE, STRIPE_FEE_FIXED } from '@/records/cardFee';
import type { Backend } from '../core/backend';
import { stateOf } from '../core/stateOf';
import type { BookedStay } from './bookedStay';
import { cardCompanyOf } from './cardCompany';
import { hasBegun } from './hasBegun';

export interface Bookings {
  flight: FlightBooking & Purchase & { adults?: number };
  hotel: HotelBooking & Purchase & { hotelId: number; hotel_summary: BookedStay };
}
export type Kind = keyof Bookings;
export type NewBooking<K extends Kind> = Omit<Bookings[K], 'id' | 'status' | 'created_at'>;

interface Purchase {
  /** The same for the same offer and travellers. */
  purchase?: string;
}

interface Row {
  doc: string;
  secret: string;
}

/** Letters and digits that nobody takes for one another. */
const SIGNS = 'ABCDEFGHJKLMNPQRSTUVWXYZ23456789';

/** Six signs, others for each number. */
const referenceOf = (id: number): string =>
  Array.from({ length: 6 }, (_, i) => SIGNS[Math.floor((id * 7919 + 104_729) / 32 ** i) % 32])
    .reverse()
    .join('');

export const bookingsOf = stateOf((backend: Backend) => {
  const { database } = backend;
  const cards = cardCompanyOf(backend);
  database.run(`CREATE TABLE IF NOT EXISTS bookings (
    id INTEGER PRIMARY KEY, user_id INTEGER NOT NULL, kind TEXT NOT NULL, secret TEXT NOT NULL,
    doc TEXT NOT NULL)`);

  function put<K extends Kind>(booking: Bookings[K]): Bookings[K] {
    database.run('UPDATE bookings SET doc = ? WHERE id = ?', JSON.stringify(booking), booking.id);
    return booking;
  }

  /** What was paid and never confirmed says so: the traveller looks for that money here. */
  function read<K extends Kind>({ doc, secret }: Row): Bookings[K] {
    const booking = JSON.parse(doc) as Bookings[K];
    const isPaid = booking.status === 'pending_payment' && cards.find(secret)?.state === 'charged';
    return isPaid ? { ...booking, status: 'paid' } : booking;
  }

  const rowsOf = (userId: number, kind: Kind) =>
    database.all<Row>(
      'SELECT doc, secret FROM bookings WHERE user_id = ? AND kind = ? ORDER BY id DESC',
      ...[userId, kind],
    );
  const rowOf = (userId: number, kind: Kind, id: number) =>
    database.get<Row>(
      'SELECT doc, secret FROM bookings WHERE id = ? AND user_id = ? AND kind = ?',
      ...[id, userId, kind],
    );

  return {
    ofUser: <K extends Kind>(userId: number, kind: K): Bookings[K][] =>
      rowsOf(userId, kind).map((row) => read<K>(row)),

    /**
     * Goes on with the same purchase, unless that came to nothing or was cancelled. Null for a flight
     * that has left or a night that is over: nobody pays for those any more.
     */
    begin<K extends Kind>(userId: number, kind: K, about: NewBooking<K>) {
      const before = rowsOf(userId, kind)
        .map((row) => ({ booking: read<K>(row), client_secret: row.secret }))
        .find(
          ({ booking: { purchase, status } }) =>
            purchase === about.purchase && status !== 'failed' && status !== 'cancelled',
        );
      const isPaid = !!before && before.booking.status !== 'pending_payment';
      if (!isPaid && hasBegun(about as Bookings[K], backend.now())) return null;
      if (before) return before;
      const secret = cards.open(about.total_amount, about.currency);
      const booking = {
        ...about,
        id: database.newId(),
        status: 'pending_payment',
        created_at: new Date(backend.now()).toISOString(),
      } as Bookings[K];
      const values = [booking.id, userId, kind, secret, JSON.stringify(booking)];
      database.run('INSERT INTO bookings VALUES (?, ?, ?, ?, ?)', ...values);
      return { booking, client_secret: secret };
    },

    /**
     * Books what was paid, once. What wasn't paid by now never will be: whoever is told so may book
     * again without paying twice.
     */
    confirm<K extends Kind>(userId: number, kind: K, id: number): Bookings[K] | null {
      const row = rowOf(userId, kind, id);
      if (!row) return null;
      const booking = read<K>(row);
      if (booking.status === 'booked' || booking.status === 'cancelled') return booking;
      if (!cards.close(row.secret)) return put<K>({ ...booking, status: 'failed' });
      const reference = referenceOf(id);
      const booked = {
        ...booking,
        status: 'booked' as const,
        ...(kind === 'flight'
          ? { booking_reference: reference, duffel_order_id: `ord_${id}` }
          : { hotel_confirmation_code: reference, liteapi_booking_id: `lite_${id}` }),
      };
      return put<K>(booked);
    },

    /**
     * All but the card company's fee comes back, unless the room was sold without a refund. What has
     * begun stays booked.
     */
    cancel<K extends Kind>(userId: number, kind: K, id: number): Bookings[K] | null {
      const row = rowOf(userId, kind, id);
      const booking = row && read<K>(row);
      if (booking?.status !== 'booked' || hasBegun(booking, backend.now())) return booking ?? null;
      const left = booking.total_amount * LEFT_AFTER_FEE - STRIPE_FEE_FIXED;
      const isLost = 'refundable' in booking && booking.refundable === false;
      return put<K>({
        ...booking,
        status: 'cancelled',
        refund_amount: isLost ? 0 : Math.round(100 * left) / 100,
        refund_currency: booking.currency,
      });
    },
  };
});
