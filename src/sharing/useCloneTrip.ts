import { useState } from 'react';

import { openSignIn } from '@/account/signIn/openSignIn';
import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { sameUser } from '@/core/session/sameUser';
import { session } from '@/core/session/session';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { useSingleFlight } from '@/core/tools/useSingleFlight';
import { dialog } from '@/core/ui/dialog';
import { pushOnce } from '@/core/ui/pushOnce';
import type { TripAddress } from '@/records/tripAddress';
import { ownTripOf } from '@/saving/ownTripOf';

import { requestTripCardFocus } from '@/trips/open/tripCardFocus';
import { addCovers } from '@/trips/copies/tripCovers';
import { coverPhotoOf } from '@/trips/facts/coverPhoto';
import { savedTrip } from '@/trips/open/savedTrip';
import { cloneTrip } from './cloneTrip';
import { copyTexts } from './copyTexts';

/** A guest has no place for copies. */
function accountId(): number | null {
  const { user } = session.store.getState();
  return user && !user.anonymous ? user.id : null;
}

/** Who reads on finds the copy in My Trips later. */
function offerCopy(tripId: number): void {
  requestTripCardFocus(tripId);
  dialog.ask({
    title: copyTexts.t('sharing.clone_success'),
    buttons: [
      { text: commonTexts.t('common.close'), style: 'cancel' },
      { text: copyTexts.t('my_trips.view_trip'), onPress: () => pushOnce(`/user-trip/${tripId}`) },
    ],
  });
}

/** A copy looks like what was copied. */
async function keepCover(trip: TripAddress, copyId: number, photo?: string | null) {
  // A saved trip shows files of its own, which go with it.
  const saved = await savedTrip(trip, { pictures: false });
  const known = trip.type !== 'trip' && trip.id && (await addCovers({}))[trip.id];
  const cover = (saved && coverPhotoOf(saved)) ?? photo ?? known;
  if (cover) await addCovers({ [copyId]: cover });
}

/** Copies trips, and tells the traveller when that fails. */
export function useCloneTrip(onCloneComplete: (newTripId: number) => void = offerCopy) {
  const t = useTexts(copyTexts, commonTexts);
  const flight = useSingleFlight();
  const [loading, setLoading] = useState(false);

  async function copy(trip: TripAddress, userId: number, photo?: string | null): Promise<void> {
    const isHere = sameUser();
    setLoading(true);
    try {
      // What was planned before the sign-in has moved into the account by itself.
      const own = trip.type === 'trip' && trip.id ? await ownTripOf(trip.id) : null;
      const copyId = own?.id ?? (await cloneTrip(trip, userId));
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
      // A guest's own copies first have to move into the new account.
      onSuccess: () =>
        accountId() && (trip.shareToken || trip.type === 'trip') && clone(trip, photo),
    });
  }

  return { loading, clone };
}
