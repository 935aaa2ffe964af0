import { useRef, useState } from 'react';

import { presentUser } from '@/core/outbox/presentUser';

import { askForPlace } from './askForPlace';
import { sayWhatBecame } from './sosNotices';
import type { UsedPlace } from './useOwnPlace';
import type { Fix } from './watchEvent';
import type { WatchEvents } from './useWatchEvents';

/** Finds out where somebody is who needs help, and lets those who watch over them know. */
export function useCallForHelp(userId: number, place: UsedPlace, events: WatchEvents) {
  /** Until it can be stored. */
  const [before, setBefore] = useState<'locating' | 'refused' | null>(null);
  const [calledFrom, setCalledFrom] = useState<Fix | null>(null);
  const looking = useRef<Promise<Fix | null>>(null);

  /** An old place is better than none, and a long search better than giving up. */
  const find = async (): Promise<Fix | null> =>
    (await (looking.current ?? place.locate())) ??
    (await place.lastPlace()) ??
    (await place.search());

  async function call(): Promise<void> {
    const known = place.newestFix();
    setBefore(known ? null : 'locating');
    const fix = known ?? (await find());
    setCalledFrom(fix);
    if (fix && presentUser() === userId) {
      await events.raiseSos(fix);
      setBefore(null);
      const newer = await ((known && looking.current) || place.search());
      if (newer) await events.moveSos(newer);
      return;
    }
    setBefore('refused');
    sayWhatBecame(fix, 'refused');
    if (!fix) askForPlace(allowAndCall);
  }

  async function allowAndCall(): Promise<void> {
    await place.allow();
    if (place.newestFix()) await call();
  }

  return {
    state: before ?? events.sos?.state,
    fix: place.fix ?? calledFrom,
    /** They may have walked on since the place was found. */
    lookAgain: () => void (looking.current = place.locate()),
    call: () => void call(),
  };
}
