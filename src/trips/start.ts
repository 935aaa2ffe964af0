/*
 * Registers what the trips code does when a session ends, when trips are adopted by an account and
 * when a trip is removed. Nothing is cleared or sent by the registering itself. Most of the work
 * sits behind `import()` and is loaded when a callback runs.
 */
import { tripApi } from '@/core/client/tripApi';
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
  // Pictures are an extra: a failure is only logged and does not reach whoever announces the
  // adoption.
  onAdopted((tripIds) =>
    keepCovers(tripIds).catch((error) => console.warn('[trips] No pictures were kept:', error)),
  );
  clearWithTrip('picture and last look', forgetUserTrip);
  // A waiting change is dropped only if both ID and type match.
  clearWithTrip('changes that wait', async ({ id, type }) => {
    const { placeSender } = await import('./edits/placeSync');
    await placeSender.discard(({ tripId, tripType }) => tripId === id && tripType === type);
  });
  // Changes of days that wait are sent without a day being open.
  sendWhenPossible([PLACE_QUEUE_KEY], async () => (await import('./edits/placeSync')).placeSender);
}

/** What was planned before the sign-in had its picture, and has one in the account as well. */
async function keepCovers(tripIds: readonly number[]): Promise<void> {
  const [{ addCovers }, { coverPhotoOf }] = await Promise.all([
    import('./copies/tripCovers'),
    import('./facts/coverPhoto'),
  ]);
  // One trip at a time. The first failure ends the loop, but covers added before it stay. The
  // picture is filed under the ID of the account's copy, not under the ID asked for.
  for (const id of tripIds) {
    const { user_trip_preference: own } = await tripApi.getTripStatus(id);
    const photo = own && coverPhotoOf(own);
    if (photo) await addCovers({ [own.id]: photo });
  }
}

async function forgetUserTrip(trip: TripRef): Promise<void> {
  // Checked before the imports, so other types load nothing.
  if (trip.type !== 'user_trip') return;
  const [{ forgetCover }, { listedTrips }, { recentTrips }] = await Promise.all([
    import('./copies/tripCovers'),
    import('./copies/listedTrips'),
    import('./open/recentTrips'),
  ]);
  recentTrips.forget(trip);
  await Promise.all([forgetCover(trip), listedTrips.forget(trip)]);
}
