import { apiFetchJSON, apiSend } from '@/core/client/apiFetch';
import { forgetPresses } from '@/core/client/onePress';
import { apiPath } from '@/core/client/path';
import { repeatable } from '@/core/client/repeatable';
import type { KnownTrip } from '@/records/tripAddress';
import { removeDeletedTripData } from '@/saving/removeDeletedTripData';

const pathOf = ({ id, userId }: KnownTrip) =>
  apiPath`/users/${userId!}/user_trip_preferences/${id}`;

/** Answers whether the trip is pinned now. */
export async function pinTrip(trip: KnownTrip, wanted: boolean): Promise<boolean> {
  const path = `${pathOf(trip)}/toggle_pin`;
  const change = repeatable('PATCH', { pinned: wanted });
  return (await apiFetchJSON<{ pinned: boolean }>(path, change)).pinned;
}

/** What the phone has saved of the trip goes too, in its own time. */
export async function deleteTrip(trip: KnownTrip): Promise<void> {
  await apiSend(pathOf(trip), { method: 'DELETE' });
  // Asked for again, it is a new one.
  void forgetPresses();
  removeDeletedTripData(trip).catch((error) =>
    console.warn("[MyTrips] Could not remove the deleted trip's offline data:", error),
  );
}
