import { ApiError } from '@/core/client/apiError';
import { apiFetch } from '@/core/client/apiFetch';
import { readJSON } from '@/core/client/networkErrors';
import { apiPath } from '@/core/client/path';
import type { TripListItem } from '@/records/trip';

interface Answer {
  trips?: unknown;
  pagination?: { total_pages?: unknown } | null;
}

/** A page of a traveller's own trips, from 1, and whether the backend has no other page. */
export async function fetchTripList(
  userId: number,
  page: number,
): Promise<{ trips: TripListItem[]; isWhole: boolean }> {
  const answer = await apiFetch(apiPath`/users/${userId}/user_trip_preferences?page=${page}`);
  const { ok, status, statusText } = answer;
  if (!ok) throw new ApiError(`Failed to fetch trips: ${status} ${statusText}`, status);
  const body = await readJSON<Answer | null>(answer);
  const trips = body?.trips ?? body;
  if (!Array.isArray(trips)) throw new TypeError('The answer has no list of trips');
  const pages = body?.pagination?.total_pages;
  return { trips: trips as TripListItem[], isWhole: pages !== undefined && Number(pages) <= 1 };
}

/** Trips under way stand on the first page. */
export const fetchTripPage = async (userId: number, page: number): Promise<TripListItem[]> =>
  (await fetchTripList(userId, page)).trips;
