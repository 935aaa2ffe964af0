import { useSyncExternalStore } from 'react';

import { appState } from '@/platform/app/appState';
import { clock } from '@/platform/clock/clock';
import { tripClock } from '@/trips/timing/tripClock';

const MINUTE = 60_000;

/** Not every zone begins its hours with those of the phone. */
function followMinutes(tell: () => void): () => void {
  const stop = clock.every(MINUTE, tell);
  const forget = appState.onChange((active) => active && tell());
  return () => {
    stop();
    forget();
  };
}

/** The hour on the clocks of a place, from 0 to 23, for as long as the page is open. */
export const useHourThere = (zone: string | null | undefined): number =>
  useSyncExternalStore(followMinutes, () =>
    Math.floor(tripClock(clock.today(), zone).minutes / 60),
  );
