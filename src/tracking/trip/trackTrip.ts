import { openSignIn } from '@/account/signIn/openSignIn';
import { ensureAccount } from '@/account/signIn/useEnsureAccount';
import { failureOf } from '@/core/client/failure';
import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { postOnce } from '@/core/client/onePress';
import { apiPath } from '@/core/client/path';
import { session } from '@/core/session/session';
import { canSignInToLiftLimits } from '@/core/session/tiers';
import { dialog } from '@/core/ui/dialog';
import { router } from '@/core/ui/router';
import type { Trip } from '@/records/trip';
import { tellNewTrip } from '@/trips/open/newTrips';

import { setupTexts } from './setupTexts';

type Shown = Pick<Trip, 'id' | 'type' | 'public_source' | 'share_token'>;

interface SaveRequest {
  path: string;
  idIn: (answer: { id?: number; user_trip_preference?: { id?: number } }) => number | undefined;
}

/** How somebody else's trip, or one that nobody keeps, becomes the traveller's own. Null: not at all. */
export function trackTripRequest(trip: Shown): SaveRequest | null {
  const { id, type, public_source: source, share_token: token } = trip;
  const isPlan = type === 'trip' || (type === 'public_trip' && source === 'trip');
  if (isPlan) return id ? { path: apiPath`/trips/${id}/adopt`, idIn: (answer) => answer.id } : null;
  if (type !== 'public_trip' || !token) return null;
  return {
    path: apiPath`/public_trips/${token}/clone.json`,
    idIn: ({ user_trip_preference: copy }) => copy?.id,
  };
}

/** Trips whose prices somebody has asked for on the page before. */
export const wantedTrips = new Set<number>();

async function save({ path, idIn }: SaveRequest): Promise<number> {
  const id = idIn(await postOnce(path, { start_tracking: true }));
  if (!id) throw new Error();
  tellNewTrip();
  return id;
}

/** Saves a trip to the traveller's own, has its prices tracked there, and shows it. */
export async function trackTrip(request: SaveRequest): Promise<void> {
  if (!(await ensureAccount())) return;
  try {
    const id = await save(request);
    wantedTrips.add(id);
    // The copy takes the place of the trip that it was made from.
    router.replace(`/user-trip/${id}`);
  } catch (error) {
    const { data } = failureOf(error);
    if (data.upgrade_required && canSignInToLiftLimits(session.store.getState().user))
      openSignIn({ reason: 'account_required', onSuccess: () => void trackTrip(request) });
    else
      dialog.notice(setupTexts.t('trip_trackings.track_cta_failed'), getNetworkErrorMessage(error));
  }
}
