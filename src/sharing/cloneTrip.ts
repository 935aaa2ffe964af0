/*
 * Has the server copy a trip and answers the new id. The path is built first, so an unusable
 * address throws before anything is waited for or sent.
 */
import { ApiError } from '@/core/client/apiError';
import { postOnce } from '@/core/client/onePress';
import { apiPath } from '@/core/client/path';
import type { Trip } from '@/records/trip';
import type { TripAddress } from '@/records/tripAddress';
import { changesArrived } from '@/trips/edits/changesArrived';
import { tellNewTrip } from '@/trips/open/newTrips';

function pathOf({ id, type, shareToken }: TripAddress, userId: number): string {
  if (type === 'public_trip' && shareToken) return apiPath`/public_trips/${shareToken}/clone`;
  if (type === 'trip' && id) return apiPath`/trips/${id}/clone`;
  if (type === 'user_trip' && id)
    return apiPath`/users/${userId}/user_trip_preferences/${id}/clone`;
  throw new Error('Invalid trip configuration for cloning');
}

/** Copies a trip into those of the signed-in traveller. Answers the copy's id. */
export async function cloneTrip(trip: TripAddress, userId: number): Promise<number> {
  const path = `${pathOf(trip, userId)}.json`;
  // Edits still queued on the device would be missing from the copy, which the server makes from
  // what it has.
  if (trip.type === 'user_trip') await changesArrived();
  const answer = await postOnce<Trip & { user_trip_preference?: Trip }>(path, {});
  // From { id: 7, user_trip_preference: { id: 42 } } this takes 42.
  const { id } = answer.user_trip_preference ?? answer;
  // A refusal may come with status 200.
  if (!id) throw new ApiError('', 200, answer);
  // Comes after the check, so a refused copy is never announced.
  tellNewTrip();
  return id;
}
