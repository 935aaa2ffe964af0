import { ApiError } from '@/core/client/apiError';
import { apiFetchJSON } from '@/core/client/apiFetch';
import { apiPath } from '@/core/client/path';
import { removeDeletedTripData } from '@/saving/removeDeletedTripData';

/** Answers whether the trip is pinned now. */
export async function togglePin(userId: number, tripId: number): Promise<boolean> {
  const path = apiPath`/users/${userId}/user_trip_preferences/${tripId}/toggle_pin`;
  const { pinned } = await apiFetchJSON<{ pinned: boolean }>(path, { method: 'PATCH' });
  return pinned;
}

const isGone = (error: unknown) => error instanceof ApiError && error.status === 404;

/** What the phone has saved of the trip goes too, in its own time. */
export async function deleteTrip(userId: number, tripId: number): Promise<void> {
  await apiFetchJSON(apiPath`/users/${userId}/user_trip_preferences/${tripId}`, {
    method: 'DELETE',
  }).catch((error) => {
    if (!isGone(error)) throw error;
  });
  removeDeletedTripData({ userId, tripId, tripType: 'user_trip' }).catch((error) =>
    console.warn("[MyTrips] Could not remove the deleted trip's offline data:", error),
  );
}
