import { failureOf } from '@/core/client/failure';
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

/** A backend that can never tell isn't asked for ever about a sheet that somebody has closed. */
const isGivenUp = (error: unknown, payment: OpenPayment): boolean =>
  hasNotPaid(payment) && isStuck(payment) && isAnswer(error) && !isPaid(error);

const LONGEST_DOUBT_MS = 3_600_000;

/** Whether nothing else is to be paid before the backend has answered. */
export const holdsUp = (payment: OpenPayment): boolean =>
  payment.ending === 'completed' ||
  (!payment.ending && Math.abs(clock.now() - payment.createdAt) < LONGEST_DOUBT_MS);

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
    read: (entries) => (Array.isArray(entries) ? entries.filter(isPayment) : null),
  }),
  lane: ({ client_key }) => client_key,
  // Asked too early, the backend would close a payment that is being made: it may be an earlier one.
  mustWait: async () => isPaying,
  send: ({ kind, bookingId }) => confirmBooking(kind, bookingId),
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
