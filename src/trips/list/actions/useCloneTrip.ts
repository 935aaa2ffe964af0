import { router } from 'expo-router';
import { useState } from 'react';

import { openSignIn } from '@/account/signIn/openSignIn';
import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { useAuth } from '@/core/session/useAuth';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { useSingleFlight } from '@/core/tools/useSingleFlight';
import { dialog } from '@/core/ui/dialog';

import { cardTexts } from '../card/cardTexts';
import { requestTripCardFocus } from '../tripCardFocus';
import { type CloneTarget, cloneTrip } from './cloneTrip';

function showInMyTrips(tripId: number): void {
  requestTripCardFocus(tripId);
  router.navigate('/my-trips');
}

/** Copies trips, and tells the traveller when that fails. */
export function useCloneTrip(onCloneComplete: (newTripId: number) => void = showInMyTrips) {
  const t = useTexts(cardTexts, commonTexts);
  const { user, isAuthenticated } = useAuth();
  const flight = useSingleFlight();
  const [loading, setLoading] = useState(false);

  async function copy(target: CloneTarget): Promise<void> {
    if (!user || !isAuthenticated)
      return openSignIn({ title: t('sharing.sign_in_to_clone'), reason: 'clone_trip' });
    setLoading(true);
    try {
      onCloneComplete(await cloneTrip(target, user.id));
    } catch (error) {
      console.warn('Clone trip error:', error);
      dialog.notice(t('common.error'), getNetworkErrorMessage(error) || t('sharing.clone_failed'));
    }
    setLoading(false);
  }

  return { loading, clone: (target: CloneTarget) => void flight.run(() => copy(target)) };
}
