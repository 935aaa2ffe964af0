import { usePathname } from 'expo-router';
import { useEffect } from 'react';

let path = '/';

/** The address of the screen in front, for what doesn't happen on a screen. */
export const shownPath = (): string => path;

/** Once, in the root layout. */
export function useShownPath(): void {
  const now = usePathname();
  useEffect(() => void (path = now), [now]);
}
