export interface DeletedTrip {
  /** Nobody, when the trip was saved without an account. */
  userId?: number | null;
  tripId: number;
  tripType: string;
}

type Step = (trip: DeletedTrip) => unknown;
const steps = new Map<string, Step>();

/** At start: has what a room keeps for a trip go with it. `what` names that in the log. */
export function clearWithTrip(what: string, step: Step): void {
  steps.set(what, step);
}

/**
 * For a trip that the backend has no more: nothing of it stays on the phone. Fails when its saved copy
 * cannot be removed; then it can be called again.
 */
export async function removeDeletedTripData(trip: DeletedTrip): Promise<void> {
  const [{ removeSavedTrip }, { forgetOfflineMode }] = await Promise.all([
    import('./download/tripDownloads'),
    import('../overview/offlineMode'),
  ]);
  await removeSavedTrip(trip.tripId, trip.tripType);
  await forgetOfflineMode(trip);
  for (const [what, step] of steps) {
    try {
      await step(trip);
    } catch (error) {
      console.warn(`[deletedTripData] Could not clear the deleted trip's ${what}:`, error);
    }
  }
}
