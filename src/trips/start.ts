import { sendWhenPossible } from '@/core/outbox/sendWhenPossible';
import { session } from '@/core/session/session';

import {
  clearAllDestinationCache,
  clearAllDestinationDetailsCache,
} from './copies/caches/destinationCaches';
import { clearFeaturedTripsCache } from './copies/caches/featuredTripsCache';
import type { TripRef } from '@/records/tripAddress';
import { clearWithTrip } from './copies/clearWithTrip';
import { CUSTOM_PLACE_QUEUE_KEY } from './edits/queueKey';

const styles = () => import('./copies/caches/styleCaches');

async function clearStyles(): Promise<void> {
  const { clearAllStyledAvatarsCaches, clearAllTripStyleCaches } = await styles();
  const { clearStyledMapImageCache } = await import('./copies/caches/styledMapImages');
  await Promise.all([
    clearAllStyledAvatarsCaches(),
    clearAllTripStyleCaches(),
    clearStyledMapImageCache(),
  ]);
}

/** Before the session is restored. */
export function startTrips(): void {
  session.onChanged(({ user }) => {
    if (user?.styled_avatars)
      void styles().then(({ setCachedStyledAvatars }) =>
        setCachedStyledAvatars(user.id, user.styled_avatars, user.updated_at),
      );
  });
  session.onEnding({
    async clear() {
      await Promise.all([
        clearFeaturedTripsCache(),
        clearAllDestinationCache(),
        clearAllDestinationDetailsCache(),
        clearStyles(),
      ]);
    },
  });
  clearWithTrip('picture and last look', forgetUserTrip);
  // Changes of days that wait are sent without a day being open.
  sendWhenPossible(
    [CUSTOM_PLACE_QUEUE_KEY],
    async () => (await import('./edits/placeSync')).placeSender,
  );
}

async function forgetUserTrip(trip: TripRef): Promise<void> {
  if (trip.type !== 'user_trip') return;
  const [{ forgetCover }, { recentTrips }] = await Promise.all([
    import('./copies/tripCovers'),
    import('./open/recentTrips'),
  ]);
  recentTrips.forget(trip);
  await forgetCover(trip);
}
