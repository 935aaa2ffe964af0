import type { Waiting } from '@/core/outbox/outbox.types';
import { createStateStore } from '@/core/tools/createStateStore';
import type { SheetEnding } from '@/platform/payments/stripeSheet.types';
import type { FlightBooking } from '@/records/booking';

/** A booking whose payment sheet was opened: only the backend knows whether it was paid. */
export interface OpenPayment extends Waiting {
  kind: 'flight' | 'hotel';
  bookingId: FlightBooking['id'];
  /** What is booked, as the traveller knows it: "LHR → LIS". */
  title: string;
  /** "EUR 103.30" */
  total: string;
  /** What the sheet has said of its end. None: the app was closed meanwhile, or the sheet kept silent. */
  ending?: SheetEnding['kind'];
}

/** As far as the sheet knows: it may have charged the card all the same. */
export const hasNotPaid = ({ ending }: OpenPayment): boolean =>
  ending === 'canceled' || ending === 'failed';

export type CheckoutState =
  /** "bookedBefore": on another phone, perhaps. */
  | { phase: 'preparing' | 'bookedBefore' }
  /** With a payment whose sheet has just been closed or has failed. */
  | { phase: 'form'; payment?: OpenPayment }
  | { phase: 'failed'; message: string; payment?: OpenPayment }
  /** "booking": the backend is asked. "unsure": it hasn't answered, and is asked again. */
  | { phase: 'paying' | 'booking' | 'unsure'; payment: OpenPayment }
  | { phase: 'booked'; payment: OpenPayment; reference: string };

/** There is one payment at a time, and it goes on when its screen is left. */
export const checkoutState = createStateStore<CheckoutState>(
  { phase: 'form' },
  { name: 'checkout' },
);

/** Whether the checkout is about this payment. */
export function isShown({ client_key }: OpenPayment): boolean {
  const { state } = checkoutState;
  return 'payment' in state && state.payment?.client_key === client_key;
}

/** Whether somebody looks at what becomes of it. Who prepares another payment does so too. */
export const isFollowed = (payment: OpenPayment): boolean =>
  checkoutState.listenerCount() > 0 &&
  (checkoutState.state.phase === 'preparing' || isShown(payment));
