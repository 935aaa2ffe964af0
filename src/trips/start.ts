import { sendWhenPossible } from '@/core/outbox/sendWhenPossible';
import { onAdopted } from '@/core/session/adoption';
import { session } from '@/core/session/session';

import type { TripRef } from '@/records/tripAddress';
import { clearWithTrip } from './copies/clearWithTrip';
import { PLACE_QUEUE_KEY } from './edits/queueKey';
import { tellNewTrip } from './open/newTrips';

/** Before the session is restored. */
export function startTrips(): void {
  session.onEnding({
    clear: async () => (await import('./copies/caches/clearCaches')).clearCaches(),
  });
  onAdopted(tellNewTrip);
  clearWithTrip('picture and last look', forgetUserTrip);
  clearWithTrip('changes that wait', async ({ id, type }) => {
    const { placeSender } = await import('./edits/placeSync');
    await placeSender.discard(({ tripId, tripType }) => tripId === id && tripType === type);
  });
  // Changes of days that wait are sent without a day being open.
  sendWhenPossible([PLACE_QUEUE_KEY], async () => (await import('./edits/placeSync')).placeSender);
}

async function forgetUserTrip(trip: TripRef): Promise<void> {
  if (trip.type !== 'user_trip') return;
  const [{ forgetCover }, { listedTrips }, { recentTrips }] = await Promise.all([
    import('./copies/tripCovers'),
    import('./copies/listedTrips'),
    import('./open/recentTrips'),
  ]);
  recentTrips.forget(trip);
  await Promise.all([forgetCover(trip), listedTrips.forget(trip)]);
}
