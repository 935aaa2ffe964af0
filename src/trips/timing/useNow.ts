import { useSyncExternalStore } from 'react';

import { appState } from '@/platform/app/appState';
import { clock } from '@/platform/clock/clock';

const MINUTE = 60_000;

function followMinutes(tell: () => void): () => void {
  const stop = clock.every(MINUTE, tell);
  const forget = appState.onChange((active) => active && tell());
  return () => {
    stop();
    forget();
  };
}

/**
 * What `read` finds by the clock, for as long as a view is open. Read while drawing, it would stay what
 * it was at first.
 */
export const useNow = <T extends string | number | boolean | null>(read: () => T): T =>
  useSyncExternalStore(followMinutes, read);
