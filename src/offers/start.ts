import { clearWithTrip } from '@/trips/copies/clearWithTrip';

/** Before the session is restored. */
export function startOffers(): void {
  clearWithTrip('price trackings', async ({ id, type }) => {
    if (type === 'user_trip')
      await (await import('./trackings/priceTrackings')).priceTrackings.forgetTrip(id);
  });
}
