import { useCallback, useSyncExternalStore } from 'react';

import { appState } from '@/platform/app/appState';
import { clock } from '@/platform/clock/clock';

import { dateAfter } from '../facts/tripDates';
import { tripClock, zonedTimeToEpoch } from './tripClock';

type Zone = string | null;

/** A second late, so that a timer that fires early finds the new day all the same. */
export function msUntilLocalMidnight(now: Date = clock.today(), zone: Zone = null): number {
  const tomorrow = dateAfter(tripClock(now, zone).date, 1)!;
  return zonedTimeToEpoch(tomorrow, 0, zone)! - now.getTime() + 1000;
}

function followMidnight(zone: Zone, tell: () => void): () => void {
  let cancel = () => {};
  const follow = () => {
    cancel();
    cancel = clock.after(msUntilLocalMidnight(clock.today(), zone), follow);
    tell();
  };
  follow();
  const forget = appState.onChange((active) => active && follow());
  return () => {
    cancel();
    forget();
  };
}

/**
 * Today's date, also after midnight and on a phone that has slept: by the phone's calendar, or by that
 * of a time zone.
 */
export const useLocalToday = (zone: Zone = null): string =>
  useSyncExternalStore(
    useCallback((tell) => followMidnight(zone, tell), [zone]),
    () => tripClock(clock.today(), zone).date,
  );
