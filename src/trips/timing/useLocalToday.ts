import { useSyncExternalStore } from 'react';

import { appState } from '@/platform/app/appState';
import { clock } from '@/platform/clock/clock';

import { dateAfter, localToday, parseLocalDate } from '../facts/tripDates';

/** A second late, so that a timer that fires early finds the new day all the same. */
export const msUntilLocalMidnight = (now: Date = clock.today()): number =>
  parseLocalDate(dateAfter(localToday(now), 1))!.getTime() - now.getTime() + 1000;

function followMidnight(tell: () => void): () => void {
  let cancel = () => {};
  const follow = () => {
    cancel();
    cancel = clock.after(msUntilLocalMidnight(), follow);
    tell();
  };
  follow();
  const forget = appState.onChange((active) => active && follow());
  return () => {
    cancel();
    forget();
  };
}

/** Today's date, also after midnight and on a phone that has slept. */
export const useLocalToday = (): string => useSyncExternalStore(followMidnight, () => localToday());
