import { useRootNavigationState } from 'expo-router';
import { useEffect } from 'react';

import { whileCurrent } from '@/core/tools/latest';
import { router } from '@/core/ui/router';

/** Who followed the link of a departure before the app was here finds it at the first start. */
export function useWaitingDeparture(): void {
  const ready = !!useRootNavigationState()?.key;
  useEffect(
    () =>
      whileCurrent((isCurrent) => {
        if (!ready) return;
        void import('@/agencies/departures/claimDeparture')
          .then(({ claimPendingDeparture }) => claimPendingDeparture())
          .then((code) => {
            if (code && isCurrent())
              router.push(`/departure/${encodeURIComponent(code)}?source=link`);
          });
      }),
    [ready],
  );
}
