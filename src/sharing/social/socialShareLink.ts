import { apiFetchJSON } from '@/core/client/apiFetch';
import { apiPath } from '@/core/client/path';
import { repeatable } from '@/core/client/repeatable';
import type { TripSharing } from '@/records/trip';

import { filmPageOf } from '../tripLink';

/** Opens the film of a trip, or of one day, to whoever has its link, and answers that. Null when it can't be had now. */
export async function socialShareLink(tripId: number, dayId?: number): Promise<string | null> {
  const base = dayId
    ? apiPath`/user_day_itineraries/${dayId}`
    : apiPath`/user_trip_preferences/${tripId}`;
  const path = `${base}/enable_social_share`;
  const answer = await apiFetchJSON<(TripSharing & { success?: boolean }) | null>(
    path,
    repeatable('POST'),
  ).catch((error) => {
    console.warn('[sharing] There is no link yet:', error);
    return null;
  });
  return answer?.success ? filmPageOf(answer) : null;
}
