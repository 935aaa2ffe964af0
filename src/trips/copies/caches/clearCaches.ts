import { clearAllDestinationCache, clearAllDestinationDetailsCache } from './destinationCaches';
import { clearFeaturedTripsCache } from './featuredTripsCache';

/** What the backend has answered to a traveller goes with the session, also when that expires. */
export async function clearCaches(): Promise<void> {
  await Promise.all([
    clearFeaturedTripsCache(),
    clearAllDestinationCache(),
    clearAllDestinationDetailsCache(),
  ]);
}
