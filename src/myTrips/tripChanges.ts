import { apiFetchJSON } from '@/core/client/apiFetch';
import { failureOf } from '@/core/client/failure';
import { apiPath } from '@/core/client/path';
import type { KnownTrip } from '@/records/tripAddress';
import { removeDeletedTripData } from '@/saving/removeDeletedTripData';

const pathOf = ({ id, userId }: KnownTrip) =>
  apiPath`/users/${userId!}/user_trip_preferences/${id}`;

/** Answers whether the trip is pinned now. */
export async function togglePin(trip: KnownTrip): Promise<boolean> {
  const path = `${pathOf(trip)}/toggle_pin`;
  const { pinned } = await apiFetchJSON<{ pinned: boolean }>(path, { method: 'PATCH' });
  return pinned;
}

/** What the phone has saved of the trip goes too, in its own time. */
export async function deleteTrip(trip: KnownTrip): Promise<void> {
  await apiFetchJSON(pathOf(trip), { method: 'DELETE' }).catch((error) => {
    // Somebody has deleted it already.
    if (failureOf(error).status !== 404) throw error;
  });
  removeDeletedTripData(trip).catch((error) =>
    console.warn("[MyTrips] Could not remove the deleted trip's offline data:", error),
  );
}
