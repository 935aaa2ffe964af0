import { useNavigationContainerRef } from 'expo-router';
import { useSyncExternalStore } from 'react';

import { tabBehind } from './tabs';

/** The tab from which the screen in front was opened. */
export function useTabBehind(): string | undefined {
  const navigation = useNavigationContainerRef();
  return useSyncExternalStore(
    (changed) => navigation.addListener('state', changed),
    () => tabBehind(navigation.current?.getRootState())?.route,
  );
}
