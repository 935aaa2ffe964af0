import { failureOf } from '@/core/client/failure';
import { dialog } from '@/core/ui/dialog';
import type { FlightBooking, HotelBooking } from '@/records/booking';

import { endTyping } from '../travellers/typedPeople';
import { checkoutState, isFollowed, type OpenPayment } from './checkoutState';
import { checkoutTexts } from './checkoutTexts';
import { referenceOf } from './referenceOf';

const { t } = checkoutTexts;

/** Whoever has left the checkout, or had the app closed on them, hears it wherever they are. */
function sayElsewhere(payment: OpenPayment, title: string, message: string): void {
  const { state } = checkoutState;
  const isShown = 'payment' in state && state.payment.client_key === payment.client_key;
  if (isShown) checkoutState.replaceState({ phase: 'form' });
  dialog.notice(title, message);
}

export function tellBooked(payment: OpenPayment, booking: FlightBooking | HotelBooking): void {
  const reference = referenceOf(booking);
  endTyping(payment.kind);
  if (isFollowed(payment)) checkoutState.replaceState({ phase: 'booked', payment, reference });
  else
    sayElsewhere(
      payment,
      t('checkout.booked_title'),
      t(reference ? 'checkout.booked_notice' : 'checkout.booked_notice_short', {
        title: payment.title,
        reference,
      }),
    );
}

const isUnpaid = (error: unknown): boolean => {
  const { status, code } = failureOf(error);
  return status === 402 || code === 'not_paid';
};

/** The backend has said that there is no booking, and mostly why. */
export function tellRefused(payment: OpenPayment, error: unknown): void {
  const unpaid = isUnpaid(error);
  const message = unpaid
    ? t('checkout.unpaid_notice', { title: payment.title })
    : (failureOf(error).message ?? payment.title);
  const { state } = checkoutState;
  const ending =
    state.phase === 'booking' && state.payment.client_key === payment.client_key
      ? state.ending
      : undefined;
  // They have closed the sheet themselves a moment ago.
  if (unpaid && ending?.kind === 'canceled') checkoutState.replaceState({ phase: 'form' });
  else if (!isFollowed(payment)) sayElsewhere(payment, t('checkout.failed_title'), message);
  else if (unpaid && ending?.kind === 'failed')
    checkoutState.replaceState({ phase: 'failed', message: ending.message });
  else checkoutState.replaceState({ phase: 'failed', message });
}
