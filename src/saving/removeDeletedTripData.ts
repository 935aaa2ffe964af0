import type { KnownTrip } from '@/records/tripAddress';
import { clearingSteps } from '@/trips/copies/clearWithTrip';

/**
 * For a trip that the backend has no more: nothing of it stays on the phone. Fails when its saved copy
 * cannot be removed; then it can be called again.
 */
export async function removeDeletedTripData(trip: KnownTrip): Promise<void> {
  const [
    { forgetOfflineRun },
    { removeSavedTrip },
    { forgetOfflineMode },
    { removeBelongingsOfTrip },
  ] = await Promise.all([
    import('./run/offlineRuns'),
    import('./download/tripDownloads'),
    import('@/trips/copies/offlineMode'),
    import('@/core/tools/removeBelongings'),
  ]);
  forgetOfflineRun(trip);
  await removeSavedTrip(trip);
  await forgetOfflineMode(trip);
  for (const [what, step] of clearingSteps) {
    try {
      await step(trip);
    } catch (error) {
      console.warn(`[deletedTripData] Could not clear the deleted trip's ${what}:`, error);
    }
  }
  await removeBelongingsOfTrip(trip);
}
