import { apiFetchJSON } from '@/core/client/apiFetch';
import { apiPath } from '@/core/client/path';
import type { Trip, TripKind } from '@/records/trip';

export interface CloneTarget {
  tripType: TripKind;
  tripId?: number | null;
  /** Of a public trip. */
  shareToken?: string | null;
}

function pathOf({ tripType, tripId, shareToken }: CloneTarget, userId: number): string {
  if (tripType === 'public_trip' && shareToken) return apiPath`/public_trips/${shareToken}/clone`;
  if (tripType === 'trip' && tripId) return apiPath`/trips/${tripId}/clone`;
  if (tripType === 'user_trip' && tripId)
    return apiPath`/users/${userId}/user_trip_preferences/${tripId}/clone`;
  throw new Error('Invalid trip configuration for cloning');
}

/** Copies a trip into those of the signed-in traveller. Answers the copy's id. */
export async function cloneTrip(target: CloneTarget, userId: number): Promise<number> {
  const path = `${pathOf(target, userId)}.json`;
  const answer = await apiFetchJSON<Trip & { user_trip_preference?: Trip }>(path, {
    method: 'POST',
    body: '{}',
  });
  return (answer.user_trip_preference ?? answer).id;
}
