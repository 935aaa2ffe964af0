import { useEffect } from 'react';

import { useStore } from '@/core/tools/useStore';
import { useNow } from '@/core/ui/useNow';
import { clock } from '@/platform/clock/clock';
import { localToday } from '@/trips/facts/tripDates';

import { checkIn, checkInSender } from './checkIns';
import { askWhoWatches, findWaitingSos, moveSos, raiseSos, sendSosNow, undoSos } from './sos';
import { allWaiting, waitingEvents } from './waitingEvents';
import type { Fix, Traveller } from './watchEvent';
import { forgetEnded, newsOf, watchNews } from './watchNews';

const ASK_EVERY_MS = 10_000;

/** What a traveller tells those who watch over them, and what becomes of it while one looks. */
export function useWatchEvents(traveller: Traveller) {
  const { userId, tripId } = traveller;
  const today = useNow(localToday);
  const news = useStore(watchNews);
  const waiting = allWaiting(useStore(waitingEvents));
  // Yesterday's check-in doesn't say that all is well today, nor when the trip is over.
  useEffect(() => forgetEnded('check_in', tripId), [tripId, today]);
  // That nobody was alerted stays true at midnight: only who opens the panel anew has heard of it.
  useEffect(() => forgetEnded('sos', tripId), [tripId]);
  useEffect(() => {
    void findWaitingSos(tripId);
    void checkInSender.flush();
    // Who leaves can't take it back any more.
    return () => void sendSosNow();
  }, [tripId]);
  const sos = newsOf('sos', tripId, news);
  const lastCheckIn = newsOf('check_in', tripId, news);
  const unheard = [sos, lastCheckIn].find((one) => one?.state === 'sent' && one.watchers === 0);
  const event = unheard?.event;
  useEffect(
    () => (event ? clock.every(ASK_EVERY_MS, () => void askWhoWatches(event)) : undefined),
    [event],
  );
  return {
    pending: waiting.filter((one) => one.userId === userId).length,
    lastCheckIn,
    sos,
    checkIn: (fix: Fix, ends: string[]) => checkIn(traveller, fix, ends),
    raiseSos: (fix: Fix) => raiseSos(traveller, fix),
    moveSos: (fix: Fix) => moveSos(tripId, fix),
    undoSos: () => undoSos(tripId),
  };
}

export type WatchEvents = ReturnType<typeof useWatchEvents>;
