import { ApiError } from '@/core/client/apiError';
import { apiFetchJSON, type ApiOptions } from '@/core/client/apiFetch';
import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { apiPath } from '@/core/client/path';
import { repeatable } from '@/core/client/repeatable';
import { sameUser } from '@/core/session/sameUser';
import { session } from '@/core/session/session';
import { commonTexts } from '@/core/texts/commonTexts';
import { dialog } from '@/core/ui/dialog';
import type { TripSharing } from '@/records/trip';
import { tripCache } from '@/trips/copies/tripCache';
import { announcer } from '@/trips/edits/announcer';
import { recentTrips } from '@/trips/open/recentTrips';

import { sharingTexts } from './sharingTexts';

/** Whether others may see a trip was changed here. */
export const sharingNews = announcer<{ tripId: number; sharing: TripSharing }>('sharingNews');

type Answer = TripSharing & { success?: boolean; error?: string };

/**
 * Asks the backend to change who sees a trip or likes it. A refusal may come with status 200; what was
 * taken back before comes without a word.
 */
export async function askSharing(path: string, how: ApiOptions): Promise<TripSharing> {
  const answer = await apiFetchJSON<Answer | null>(path, how);
  if (!answer && how.method === 'DELETE') return {};
  if (!answer?.success) throw new ApiError(answer?.error ?? '', 200, answer);
  const { success: _success, error: _error, ...sharing } = answer;
  return sharing;
}

export function tellSharingFailed(error: unknown): void {
  console.warn('[sharing] Refused:', error);
  dialog.notice(
    commonTexts.t('common.error'),
    getNetworkErrorMessage(error, sharingTexts.t('sharing.error_occurred')),
  );
}

/**
 * Opens one of the traveller's own trips to everybody who has its link, or closes it to them. Every
 * page that shows the trip hears of it. Answers null when that failed, and has said why.
 */
export async function setTripPublic(
  tripId: number,
  isPublic: boolean,
): Promise<TripSharing | null> {
  const userId = session.store.getState().user?.id ?? 0;
  const isHere = sameUser();
  const trip = apiPath`/users/${userId}/user_trip_preferences/${tripId}`;
  try {
    const action = isPublic ? 'make_public' : 'make_private';
    const sharing = await askSharing(`${trip}/${action}.json`, repeatable('PATCH', {}));
    if (!isHere()) return null;
    const address = { id: tripId, type: 'user_trip', userId } as const;
    recentTrips.change(address, { fields: sharing });
    sharingNews.tell({ tripId, sharing });
    await tripCache.patchTrip(address, sharing).catch(() => null);
    return sharing;
  } catch (error) {
    if (isHere()) tellSharingFailed(error);
    return null;
  }
}
