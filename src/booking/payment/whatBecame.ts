import { failureOf } from '@/core/client/failure';
import { dialog } from '@/core/ui/dialog';
import type { FlightBooking, HotelBooking } from '@/records/booking';

import { endTyping } from '../travellers/typedPeople';
import { checkoutState, hasNotPaid, isFollowed, isShown, type OpenPayment } from './checkoutState';
import { checkoutTexts } from './checkoutTexts';
import { referenceOf } from './referenceOf';

const { t } = checkoutTexts;

/** Whoever has left the checkout, or had the app closed on them, hears it wherever they are. */
function sayElsewhere(payment: OpenPayment, title: string, message: string): void {
  if (isShown(payment)) checkoutState.replaceState({ phase: 'form' });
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
  // Whoever has closed the sheet, or read there why it failed, knows that.
  if (hasNotPaid(payment)) return;
  const message = isUnpaid(error)
    ? t('checkout.unpaid_notice', { title: payment.title })
    : (failureOf(error).message ?? payment.title);
  if (isFollowed(payment)) checkoutState.replaceState({ phase: 'failed', message });
  else sayElsewhere(payment, t('checkout.failed_title'), message);
}
