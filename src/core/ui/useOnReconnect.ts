import { useEffect, useEffectEvent } from 'react';

import { network } from '@/platform/network/network';

/** Tells that somebody answers out there again. */
export function useOnReconnect(look: () => void): void {
  const present = useEffectEvent(look);
  useEffect(
    () => network.onChange(({ online }, before) => void (online && !before.online && present())),
    [],
  );
}
