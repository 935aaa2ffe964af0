/*
 * Ties the stored trip data to the session: claimed when a user enters, refreshed with the user's
 * styled avatars, cleared at the end. It also registers what goes with a deleted trip.
 */
import { session } from '@/core/session/session';

import {
  clearAllDestinationCache,
  clearAllDestinationDetailsCache,
} from './caches/destinationCaches';
import { clearFeaturedTripsCache } from './caches/featuredTripsCache';
import { offerTripParts } from './download/tripParts';
import { clearWithTrip, type DeletedTrip } from './removeDeletedTripData';

/**
 * Functions and not promises, so that each module loads at its first use and not at start.
 */
const owner = () => import('./offlineDataOwner');
const styles = () => import('./caches/styleCaches');
const styledMaps = () => import('./caches/styledMapImages');

async function clearStyles(): Promise<void> {
  const { clearAllStyledAvatarsCaches, clearAllTripStyleCaches } = await styles();
  const { clearStyledMapImageCache } = await styledMaps();
  await Promise.all([
    clearAllStyledAvatarsCaches(),
    clearAllTripStyleCaches(),
    clearStyledMapImageCache(),
  ]);
}

/** Before the session is restored. The downloader loads when an account needs it. */
export function startTripStore(): void {
  offerTripParts({
    styledMaps: { cacheImages: async (urls) => (await styledMaps()).cacheStyledMapImages(urls) },
  });
  session.onEntering(async (user) => (await owner()).claimOfflineData(user));
  // Runs in the background: the session does not wait for the avatars to be stored.
  session.onChanged(({ user }) => {
    if (user?.styled_avatars)
      void styles().then(({ setCachedStyledAvatars }) =>
        setCachedStyledAvatars(user.id, user.styled_avatars, user.updated_at),
      );
  });
  // The caches go whatever the reason. For one other than `signedOut` the last entry is `false`,
  // which `Promise.all` takes as already done.
  session.onEnding({
    async clear({ reason }) {
      await Promise.all([
        clearFeaturedTripsCache(),
        clearAllDestinationCache(),
        clearAllDestinationDetailsCache(),
        clearStyles(),
        // An expired session keeps the downloads: the traveller may be on the way without a network.
        reason === 'signedOut' && (await owner()).releaseOfflineData(),
      ]);
    },
  });
  clearWithTrip('notes, pictures and last look', forgetUserTrip);
}

/**
 * Notes, cover and last look are dropped for a `user_trip` only; another type returns before
 * anything is loaded. A failure here is logged by `removeDeletedTripData`, which then goes on to
 * the next step.
 */
async function forgetUserTrip({ tripId, tripType }: DeletedTrip): Promise<void> {
  if (tripType !== 'user_trip') return;
  const [{ pendingNotes }, { forgetCover }, { forgetAtHand }] = await Promise.all([
    import('../plan/pendingNotes/pendingNotesStore'),
    import('../list/tripCovers'),
    import('../overview/tripAtHand'),
  ]);
  forgetAtHand(tripType, tripId);
  await Promise.all([pendingNotes.clear(tripId), forgetCover(tripId)]);
}
