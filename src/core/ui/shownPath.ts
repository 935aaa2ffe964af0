import { usePathname } from 'expo-router';
import { useEffect } from 'react';

import { clock } from '@/platform/clock/clock';

let path = '/';
let since = -Infinity;

/** The address of the screen in front, for what doesn't happen on a screen. */
export const shownPath = (): string => path;
/** When it came there, by `clock.running`. */
export const shownSince = (): number => since;

/** Once, in the root layout. */
export function useShownPath(): void {
  const now = usePathname();
  useEffect(() => {
    path = now;
    since = clock.running();
  }, [now]);
}
