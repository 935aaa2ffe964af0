import { useState } from 'react';

import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { session } from '@/core/session/session';
import { useSingleFlight } from '@/core/tools/useSingleFlight';
import { dialog } from '@/core/ui/dialog';

import { type Provider, signInWithProvider } from './providerSignIn';
import { signInTexts } from './signInTexts';

export type Way = Provider | 'guest';

/**
 * One way into an account at a time. A sign-in runs to its end and tells `onSuccess` also when its
 * screen has gone meanwhile: the new session may have replaced it.
 */
export function useSignInWays(onSuccess?: () => void) {
  const flight = useSingleFlight();
  const [busy, setBusy] = useState<Way | null>(null);
  const [guestFailure, setGuestFailure] = useState<string | null>(null);

  async function enter(way: Way): Promise<void> {
    try {
      const done = way === 'guest' ? session.signInAsGuest() : signInWithProvider(way);
      if ((await done) === false) return setBusy(null);
    } catch (error) {
      console.warn(`[signIn] ${way} failed:`, (error as Error).message);
      setBusy(null);
      const { t } = signInTexts;
      const reason = getNetworkErrorMessage(error, t('auth.sign_in_error'));
      return way === 'guest'
        ? setGuestFailure(reason)
        : dialog.notice(t('auth.sign_in_failed'), reason);
    }
    // The guest's button stays busy: whoever shows it closes it now.
    if (way !== 'guest') setBusy(null);
    onSuccess?.();
  }

  return {
    busy,
    guestFailure,
    start: (way: Way): void =>
      void flight.run(() => {
        setBusy(way);
        setGuestFailure(null);
        return enter(way);
      }),
  };
}
