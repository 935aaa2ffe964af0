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
}

export type CheckoutState =
  /** "bookedBefore": on another phone, perhaps. */
  | { phase: 'form' | 'preparing' | 'bookedBefore' }
  | { phase: 'failed'; message: string }
  | {
      /** "booking": the backend is asked. "unsure": it hasn't answered, and is asked again. */
      phase: 'paying' | 'booking' | 'unsure';
      payment: OpenPayment;
      ending?: SheetEnding;
    }
  | { phase: 'booked'; payment: OpenPayment; reference: string };

/** There is one payment at a time, and it goes on when its screen is left. */
export const checkoutState = createStateStore<CheckoutState>(
  { phase: 'form' },
  { name: 'checkout' },
);

/** Whether somebody looks at what becomes of this payment. */
export function isFollowed({ client_key }: OpenPayment): boolean {
  const { state } = checkoutState;
  return (
    checkoutState.listenerCount() > 0 &&
    'payment' in state &&
    state.payment.client_key === client_key
  );
}
