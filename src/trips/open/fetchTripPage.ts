import { ApiError } from '@/core/client/apiError';
import { apiFetch } from '@/core/client/apiFetch';
import { readJSON } from '@/core/client/networkErrors';
import { apiPath } from '@/core/client/path';
import type { TripListItem } from '@/records/trip';

/** A page of a traveller's own trips, from 1. Trips under way stand on the first. */
export async function fetchTripPage(userId: number, page: number): Promise<TripListItem[]> {
  const answer = await apiFetch(apiPath`/users/${userId}/user_trip_preferences?page=${page}`);
  const { ok, status, statusText } = answer;
  if (!ok) throw new ApiError(`Failed to fetch trips: ${status} ${statusText}`, status);
  const body = await readJSON<{ trips?: unknown } | null>(answer);
  const trips = body?.trips ?? body;
  if (!Array.isArray(trips)) throw new TypeError('Failed to fetch trips: unexpected answer');
  return trips as TripListItem[];
}
