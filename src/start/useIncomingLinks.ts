import { useGlobalSearchParams, usePathname, useRootNavigationState } from 'expo-router';
import { useEffect, useEffectEvent } from 'react';

import { router } from '@/core/ui/router';

import { followLinks } from './links/incomingLinks';

/** Opens what other apps point at, as soon as there is a screen to open it over. */
export function useIncomingLinks(): void {
  const path = usePathname();
  const params = useGlobalSearchParams();
  const ready = !!useRootNavigationState()?.key;
  const shown = useEffectEvent(() => ({ path, params }));
  useEffect(() => {
    if (!ready) return;
    return followLinks({
      shown: () => shown(),
      replace: (to) => router.replace(to),
      navigate: (to) => router.navigate(to),
    });
  }, [ready]);
}
