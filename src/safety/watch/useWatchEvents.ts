import { useEffect, useState } from 'react';

import { presentUser } from '@/core/outbox/presentUser';
import { useStore } from '@/core/tools/useStore';
import { clock } from '@/platform/clock/clock';

import { checkIn, checkInOutbox, checkInSender } from './checkIns';
import { askWhoWatches, findWaitingSos, moveSos, raiseSos, sendSosNow, undoSos } from './sos';
import { sosOutbox } from './sosOutbox';
import type { Fix, Traveller } from './watchEvent';
import { forgetEnded, hasEnded, newsOf, watchNews } from './watchNews';

const ASK_EVERY_MS = 10_000;

/** News of an event come just before it leaves its box: in turn, the box is read after that. */
const inTurn = (box: typeof sosOutbox) => box.change((events) => [events, events]);

async function countWaiting(): Promise<number> {
  const waiting = [...(await inTurn(sosOutbox)), ...(await inTurn(checkInOutbox))];
  return waiting.filter((event) => event.userId === presentUser() && !hasEnded(event)).length;
}

/** What a traveller tells those who watch over them, and what becomes of it while one looks. */
export function useWatchEvents(traveller: Traveller) {
  const { tripId, dayIndex } = traveller;
  const news = useStore(watchNews);
  const [pending, setPending] = useState(0);
  useEffect(() => void countWaiting().then(setPending), [news]);
  // Yesterday's check-in doesn't say that all is well today.
  useEffect(() => forgetEnded(tripId), [tripId, dayIndex]);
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
    pending,
    lastCheckIn,
    sos,
    checkIn: (fix: Fix, ends: string[]) => checkIn(traveller, fix, ends),
    raiseSos: (fix: Fix) => raiseSos(traveller, fix),
    moveSos: (fix: Fix) => moveSos(tripId, fix),
    undoSos: () => undoSos(tripId),
  };
}

export type WatchEvents = ReturnType<typeof useWatchEvents>;
