import { sendWhenPossible } from '@/core/outbox/sendWhenPossible';
import { offerTripParts } from '@/saving/download/tripParts';

export function startBooking(): void {
  // The app may have been closed while somebody paid.
  sendWhenPossible(
    ['open_payments'],
    async () => (await import('./checkout/payment/openPayments')).paymentSender,
    { stays: true },
  );
  offerTripParts({
    agencies: {
      recordDownloaded: async ({ id }) =>
        (await import('./departures/usageEvents')).recordAgencyTripDownloaded(id),
    },
  });
}
