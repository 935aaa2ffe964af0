import { failureOf } from '@/core/client/failure';
import { withRetry } from '@/core/client/networkErrors';
import { outbox } from '@/core/outbox/outbox';
import { createSender } from '@/core/outbox/sender';
import { isAnswer, isStuck } from '@/core/outbox/sendingRules';
import { storedValue } from '@/core/tools/stored';
import { clock } from '@/platform/clock/clock';
import type { SheetEnding } from '@/platform/payments/stripeSheet.types';
import type { FlightBooking, HotelBooking } from '@/records/booking';

import { hasNotPaid, type OpenPayment } from './checkoutState';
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

const isPaid = (error: unknown): boolean => failureOf(error).code === 'paid';

const LONGEST_SEARCH_MS = 86_400_000;

/** A backend that can never tell isn't asked for ever about a sheet that somebody has closed. */
const isGivenUp = (error: unknown, payment: OpenPayment): boolean =>
  hasNotPaid(payment) &&
  isStuck(payment) &&
  !clock.isWithin(LONGEST_SEARCH_MS, payment.createdAt) &&
  !isPaid(error);

const LONGEST_DOUBT_MS = 3_600_000;

/** Whether nothing else is to be paid before the backend has answered. */
export const holdsUp = (payment: OpenPayment): boolean =>
  payment.ending === 'completed' ||
  (!payment.ending && clock.isWithin(LONGEST_DOUBT_MS, payment.createdAt));

/**
 * Asks once more where the answer was lost. Silence, and the wish for a pause, are about this payment:
 * the others are asked about all the same.
 */
const ask = ({ kind, bookingId }: OpenPayment): Promise<Booking> =>
  withRetry(() => confirmBooking(kind, bookingId), { maxRetries: 1 }).catch((error: unknown) => {
    throw isAnswer(error) ? error : new Error('Nobody answers for a payment', { cause: error });
  });

/** From the moment a payment is prepared until its sheet has ended. */
let isPaying = false;

/**
 * Payments that the backend has still to confirm, from before their sheet opens. The sheet may report
 * a charge as cancelled, and the phone may close the app while the bank asks its question: so the
 * backend is asked after every ending.
 */
export const openPayments = outbox<OpenPayment, Booking>({
  name: 'Payments',
  stored: storedValue({
    key: 'open_payments',
    // Who has paid doesn't wait for what is asked about sheets that were closed.
    read: (entries) =>
      Array.isArray(entries)
        ? entries.filter(isPayment).sort((a, b) => +hasNotPaid(a) - +hasNotPaid(b))
        : null,
  }),
  lane: ({ client_key }) => client_key,
  // Asked too early, the backend would close a payment that is being made: it may be an earlier one.
  mustWait: async () => isPaying,
  send: ask,
  sent: async (payment, booking) =>
    ['failed', 'cancelled'].includes(booking.status)
      ? tellRefused(payment, null)
      : tellBooked(payment, booking),
  refused: async (payment, error) => tellRefused(payment, error),
  isRefusal: (error, payment) => isVerdict(error) || isGivenUp(error, payment),
  retried: (_, error) => (isPaid(error) ? { ending: 'completed' } : {}),
});

export const paymentSender = createSender([openPayments]);

/** Asks about no payment until this one is over. */
export async function whilePaying<T>(pay: () => Promise<T>): Promise<T> {
  isPaying = true;
  try {
    return await pay();
  } finally {
    isPaying = false;
  }
}

/** Notes the payment before its sheet opens, and how that has ended. */
export async function inSheet(
  payment: OpenPayment,
  open: () => Promise<SheetEnding | undefined>,
): Promise<SheetEnding | undefined> {
  await openPayments.put(payment);
  const ending = await open();
  // On a full phone it stays a payment whose ending nobody has heard.
  await openPayments
    .edit(payment.client_key, (now) => ({ ...now, ending: ending?.kind }))
    .catch((error) => console.warn('[Payments] The ending of a sheet could not be noted:', error));
  return ending;
}
