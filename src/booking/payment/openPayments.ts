import { failureOf } from '@/core/client/failure';
import { outbox } from '@/core/outbox/outbox';
import { createSender } from '@/core/outbox/sender';
import { storedValue } from '@/core/tools/stored';
import type { FlightBooking, HotelBooking } from '@/records/booking';

import type { OpenPayment } from './checkoutState';
import { confirmBooking } from './confirmBooking';
import { tellBooked, tellRefused } from './whatBecame';

type Booking = FlightBooking | HotelBooking;

const isPayment = (entry: Partial<OpenPayment> | null): entry is OpenPayment =>
  typeof entry?.client_key === 'string' && !!entry.bookingId;

/** These speak of who asks, or of the moment, such as an earlier question that is still at work. */
const NO_VERDICT = [401, 403, 408, 409, 423, 425, 429];

function isVerdict(error: unknown): boolean {
  const { kind, status } = failureOf(error);
  return kind === 'refused' && !NO_VERDICT.includes(status ?? 0);
}

/** The payment whose sheet is open now. After a new start of the app there is none. */
let inSheet: string | null = null;

/**
 * Payments that the backend has still to confirm, from before their sheet opens. The sheet may report
 * a charge as cancelled, and the phone may close the app while the bank asks its question: so the
 * backend is asked after every ending, and until it has answered nothing else can be paid.
 */
export const openPayments = outbox<OpenPayment, Booking>({
  name: 'Payments',
  stored: storedValue({
    key: 'open_payments',
    read: (entries) => (Array.isArray(entries) ? entries.filter(isPayment) : null),
  }),
  lane: ({ client_key }) => client_key,
  // Asked too early, the backend would close a payment that is being made.
  mustWait: async ({ client_key }) => client_key === inSheet,
  send: ({ kind, bookingId }) => confirmBooking(kind, bookingId),
  sent: async (payment, booking) =>
    ['failed', 'cancelled'].includes(booking.status)
      ? tellRefused(payment, null)
      : tellBooked(payment, booking),
  refused: async (payment, error) => tellRefused(payment, error),
  isRefusal: isVerdict,
});

export const paymentSender = createSender([openPayments]);

/** Notes the payment before its sheet opens, and lets it rest as long as that is open. */
export async function whileInSheet<T>(payment: OpenPayment, open: () => Promise<T>): Promise<T> {
  inSheet = payment.client_key;
  try {
    await openPayments.put(payment);
    return await open();
  } finally {
    inSheet = null;
  }
}
