import { useState } from 'react';

import { openSignIn } from '@/account/signIn/openSignIn';
import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { sameUser } from '@/core/session/sameUser';
import { session } from '@/core/session/session';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { useSingleFlight } from '@/core/tools/useSingleFlight';
import { dialog } from '@/core/ui/dialog';
import { router } from '@/core/ui/router';
import type { TripAddress } from '@/records/tripAddress';

import { requestTripCardFocus } from '@/trips/open/tripCardFocus';
import { addCovers } from '@/trips/copies/tripCovers';
import { cloneTrip } from './cloneTrip';
import { copyTexts } from './copyTexts';

/** A guest has no place for copies. */
function accountId(): number | null {
  const { user } = session.store.getState();
  return user && !user.anonymous ? user.id : null;
}

function showInMyTrips(tripId: number): void {
  requestTripCardFocus(tripId);
  router.navigate('/my-trips');
}

/** A copy looks like what was copied. */
async function keepCover({ id, type }: TripAddress, copyId: number, photo?: string | null) {
  const cover = photo ?? (type === 'user_trip' && id && (await addCovers({}))[id]);
  if (cover) await addCovers({ [copyId]: cover });
}

/** Copies trips, and tells the traveller when that fails. */
export function useCloneTrip(onCloneComplete: (newTripId: number) => void = showInMyTrips) {
  const t = useTexts(copyTexts, commonTexts);
  const flight = useSingleFlight();
  const [loading, setLoading] = useState(false);

  async function copy(trip: TripAddress, userId: number, photo?: string | null): Promise<void> {
    const isHere = sameUser();
    setLoading(true);
    try {
      const copyId = await cloneTrip(trip, userId);
      await keepCover(trip, copyId, photo).catch(() => undefined);
      if (isHere()) onCloneComplete(copyId);
    } catch (error) {
      console.warn('Clone trip error:', error);
      const reason = getNetworkErrorMessage(error, t('sharing.clone_failed'));
      if (isHere()) dialog.notice(t('common.error'), reason);
    }
    setLoading(false);
  }

  /** `photo` stands for the trip. One's own trips have theirs in the list. */
  function clone(trip: TripAddress, photo?: string | null): void {
    const userId = accountId();
    if (userId) return void flight.run(() => copy(trip, userId, photo));
    openSignIn({
      title: t('sharing.sign_in_to_clone'),
      allowGuest: false,
      // A guest's own trips first have to move into the new account.
      onSuccess: () => accountId() && trip.shareToken && clone(trip, photo),
    });
  }

  return { loading, clone };
}
