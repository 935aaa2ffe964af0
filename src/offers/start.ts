import { clearWithTrip } from '@/trips/copies/clearWithTrip';

/** Before the session is restored. */
export function startOffers(): void {
  clearWithTrip('price watches', async ({ id, type }) => {
    if (type === 'user_trip')
      await (await import('./watches/priceWatches')).priceWatches.forgetTrip(id);
  });
}
