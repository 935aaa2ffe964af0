import { session } from '@/core/session/session';

import {
  clearAllDestinationCache,
  clearAllDestinationDetailsCache,
} from './caches/destinationCaches';
import { clearFeaturedTripsCache } from './caches/featuredTripsCache';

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
}
