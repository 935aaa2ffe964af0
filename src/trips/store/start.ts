import { session } from '@/core/session/session';

import {
  clearAllDestinationCache,
  clearAllDestinationDetailsCache,
} from './caches/destinationCaches';
import { clearFeaturedTripsCache } from './caches/featuredTripsCache';
import { clearWithTrip } from './removeDeletedTripData';

/** Before the session is restored. The downloader loads when an account needs it. */
export function startTripStore(): void {
  const owner = () => import('./offlineDataOwner');
  session.onEntering(async (user) => (await owner()).claimOfflineData(user));
  session.onEnding({
    async clear({ reason }) {
      await Promise.all([
        clearFeaturedTripsCache(),
        clearAllDestinationCache(),
        clearAllDestinationDetailsCache(),
        // An expired session keeps the downloads: the traveller may be on the way without a network.
        reason === 'signedOut' && (await owner()).releaseOfflineData(),
      ]);
    },
  });
  clearWithTrip('notes', async ({ tripId, tripType }) => {
    if (tripType !== 'user_trip') return;
    const { pendingNotes } = await import('../plan/pendingNotes/pendingNotesStore');
    await pendingNotes.clear(tripId);
  });
  clearWithTrip('picture', async ({ tripId, tripType }) => {
    if (tripType === 'user_trip') await (await import('../list/tripCovers')).forgetCover(tripId);
  });
}
