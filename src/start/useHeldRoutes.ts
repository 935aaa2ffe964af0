import { useRootNavigationState } from 'expo-router';
import { useEffect } from 'react';

import { holdRoutes, openHeldRoutes } from '@/core/ui/router';

/** Opens where the app was sent before there was a screen, and after the phone had closed the last one. */
export function useHeldRoutes(): void {
  const ready = !!useRootNavigationState()?.key;
  useEffect(() => {
    if (!ready) return;
    openHeldRoutes();
    return holdRoutes;
  }, [ready]);
}
