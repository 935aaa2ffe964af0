import { useEffect, useEffectEvent, useRef } from 'react';

import {
  adoptPendingAnonymousTrips,
  forgetAnonymousTrips,
  getAdoptionState,
  subscribeToAdoption,
} from '@/core/session/adoption';
import { useTexts } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import { dialog } from '@/core/ui/dialog';
import { commonTexts } from '@/core/texts/commonTexts';

import { listTexts } from './listTexts';

/** The trip planned before sign-in that is on its way into the account, if there is one. */
export function useAnonymousTripAdoption(onAdopted: () => void) {
  const t = useTexts(listTexts, commonTexts);
  const { adopting, failed } = useStore({
    subscribe: subscribeToAdoption,
    getState: getAdoptionState,
  });
  const onEnd = useEffectEvent(() => {
    if (!failed.length) return onAdopted();
    dialog.ask({
      title: t('my_trips.adopt_failed_title'),
      message: t('my_trips.adopt_failed_message'),
      buttons: [
        {
          text: t('my_trips.adopt_discard'),
          style: 'destructive',
          onPress: () => void forgetAnonymousTrips(failed.map(({ tripId }) => tripId)),
        },
        { text: t('common.retry'), onPress: () => void adoptPendingAnonymousTrips() },
      ],
    });
  });
  const before = useRef(adopting);
  useEffect(() => {
    if (before.current && !adopting) onEnd();
    before.current = adopting;
  }, [adopting]);
  return adopting;
}
