import type { Trip } from '@/records/trip';
import { ApiError } from '@/core/client/apiError';
import { apiFetch } from '@/core/client/apiFetch';
import { readJSON } from '@/core/client/networkErrors';
import { apiPath } from '@/core/client/path';
import { tripApi } from '@/core/client/tripApi';
import { getCurrentLocale } from '@/core/texts/texts';
import { fetchPublicTripData } from './fetchPublicTripData';
import { asOwnTrip } from '../facts/tripKind';

import type { TripAddress } from '@/records/tripAddress';
import type { TripSource } from './tripSource';

async function fetchWatchedTrip(token: string): Promise<Trip> {
  const answer = await apiFetch(apiPath`/watch/${token}.json?locale=${getCurrentLocale()}`);
  if (!answer.ok) throw new ApiError('Failed to load watched trip', answer.status);
  const body = await readJSON<{ trip?: Trip } | null>(answer).catch(() => null);
  if (!body?.trip) throw new TypeError('Invalid watched trip data');
  return { ...body.trip, is_watch_over_me: true, watch_over_me_share_token: token };
}

/** While the trip is written, its status is what there is of it: its chapters, but no route yet. */
async function fetchPlannedTrip(id: number): Promise<Trip> {
  const status = await tripApi.getTripStatus(id);
  if (status.state !== 'planned')
    return { type: 'trip', ...status, id, route: [], day_itineraries: [] };
  const trip = await tripApi.getTrip({ id, type: 'trip' });
  if (!status.save_requires_upgrade) return trip;
  const { save_requires_upgrade, upgrade_message } = status;
  return { ...trip, save_requires_upgrade, upgrade_message };
}

/** Asks the backend for a trip. */
export async function fetchTrip(
  { id, userId, shareToken, publicSource }: TripAddress,
  source: TripSource,
): Promise<Trip> {
  switch (source) {
    case 'watch':
      return fetchWatchedTrip(shareToken!);
    case 'public':
      return fetchPublicTripData(shareToken!, publicSource);
    case 'user':
      return asOwnTrip(await tripApi.getTrip({ id, type: 'user_trip', userId }), userId!);
    case 'planned':
      return fetchPlannedTrip(id!);
    default:
      throw new Error(`No trip to ask for: ${source}`);
  }
}
