import { sendWhenPossible } from '@/core/outbox/sendWhenPossible';

export function startBooking(): void {
  // The app may have been closed while somebody paid.
  sendWhenPossible(
    ['open_payments'],
    async () => (await import('./payment/openPayments')).paymentSender,
    { stays: true },
  );
}
