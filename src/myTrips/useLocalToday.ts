import { useEffect, useState } from 'react';

import { clock } from '@/platform/clock';
import { appState } from '@/platform/appState';
import { dateAfter, localToday, parseLocalDate } from '@/trips/facts/tripDates';

/** A second late, so that a timer that fires early finds the new day all the same. */
export const msUntilLocalMidnight = (now: Date = clock.today()): number =>
  parseLocalDate(dateAfter(localToday(now), 1))!.getTime() - now.getTime() + 1000;

/** Today's date, also after midnight and on a phone that has slept. */
export function useLocalToday(): string {
  const [day, setDay] = useState(() => localToday());
  useEffect(() => {
    let cancel = () => {};
    const follow = () => {
      cancel();
      setDay(localToday());
      cancel = clock.after(msUntilLocalMidnight(), follow);
    };
    follow();
    const forget = appState.onChange((active) => active && follow());
    return () => {
      cancel();
      forget();
    };
  }, []);
  return day;
}
