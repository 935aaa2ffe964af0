import { openSignIn } from '@/account/signIn/openSignIn';
import { apiPath } from '@/core/client/path';
import { repeatable } from '@/core/client/repeatable';
import { sameUser } from '@/core/session/sameUser';
import { session } from '@/core/session/session';
import type { Trip } from '@/records/trip';

import { askSharing, tellSharingFailed } from './setTripPublic';

type Patch = (fields: Partial<Trip>) => void;

async function setLiked(shareToken: string, liked: boolean, patch: Patch): Promise<void> {
  const isHere = sameUser();
  const path = apiPath`/public_trips/${shareToken}`;
  try {
    const { likes_count } = liked
      ? await askSharing(`${path}/like.json`, repeatable('POST', {}))
      : await askSharing(`${path}/unlike.json`, { method: 'DELETE', body: '{}' });
    if (!isHere()) return;
    patch({ ...(likes_count !== undefined && { likes_count }), liked_by_current_user: liked });
  } catch (error) {
    if (isHere()) tellSharingFailed(error);
  }
}

/** Likes the shared trip of somebody else, or no longer. `patch` tells the pages that show it. */
export function likeTrip(trip: Trip, patch: Patch): void {
  const { share_token: token, liked_by_current_user: isLiked } = trip;
  if (!token) return;
  if (session.store.getState().user) return void setLiked(token, !isLiked, patch);
  openSignIn({ reason: 'like_trip', onSuccess: () => void setLiked(token, true, patch) });
}
