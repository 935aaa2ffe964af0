import { openSignIn } from '@/account/signIn/openSignIn';
import { apiPath } from '@/core/client/path';
import { sameUser } from '@/core/session/sameUser';
import { session } from '@/core/session/session';
import type { Trip } from '@/records/trip';
import { recentTrips } from '@/trips/open/recentTrips';

import { askSharing, tellSharingFailed } from './setTripPublic';

/** Likes the shared trip of somebody else, or no longer. Every page that shows it hears of it. */
async function setLiked(shareToken: string, liked: boolean): Promise<void> {
  const isHere = sameUser();
  const path = apiPath`/public_trips/${shareToken}`;
  try {
    const { likes_count } = liked
      ? await askSharing('POST', `${path}/like.json`)
      : await askSharing('DELETE', `${path}/unlike.json`);
    const fields = { likes_count, liked_by_current_user: liked };
    if (isHere()) recentTrips.change({ id: null, type: 'public_trip', shareToken }, { fields });
  } catch (error) {
    if (isHere()) tellSharingFailed(error);
  }
}

export function likeTrip({ share_token: token, liked_by_current_user: isLiked }: Trip): void {
  if (!token) return;
  if (session.store.getState().user) return void setLiked(token, !isLiked);
  openSignIn({ reason: 'like_trip', onSuccess: () => void setLiked(token, true) });
}
