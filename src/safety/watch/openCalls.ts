import { useEffect } from 'react';

import { clock } from '@/platform/clock/clock';
import type { UserTrip } from '@/records/trip';
import { allDaysOf } from '@/trips/facts/tripDays';

import { newestSign } from './newestSign';
import { recordNow } from './recordNow';
import { tripNumbers } from './tripNumbers';
import type { WatchEvent } from './watchEvent';
import { forgetNews, newsOf } from './watchNews';

/**
 * When the last call for help of this phone was heard, until something tells that all is well. Before
 * that, when it was made, below 0.
 */
const calls = tripNumbers('open_sos:', (at) =>
  // Older versions of the app noted only that there is a call.
  at === true ? 0 : typeof at === 'number' ? at : null,
);

/**
 * The newest sign counts, whichever phone of the traveller has sent it. Who says that all is well before
 * a call is heard doesn't know of it.
 */
function stands(trip: UserTrip, calledAt: number | null): boolean {
  if (calledAt !== null && calledAt < 0) return true;
  const sign = newestSign(allDaysOf(trip));
  const called = Math.max(calledAt ?? -1, sign?.isSos ? sign.at : -1);
  return called > (sign?.isFine ? sign.at : -1);
}

/** Whether a call for help stands, as far as the phone knows. */
export function useIsCallOpen(trip: UserTrip): boolean {
  const calledAt = calls.useOf(trip.id);
  const isOpen = stands(trip, calledAt);
  // Another phone has ended it, of which lists of trips say nothing.
  const isOver = calledAt !== null && !isOpen;
  useEffect(() => {
    if (isOver) void calls.note(trip.id, null);
  }, [isOver, trip.id]);
  return isOpen;
}

/** A call for help stands until its traveller says that all is well. */
export const openCalls = {
  isOpen: (trip: UserTrip): boolean => stands(trip, calls.of(trip.id)),
  /** Whether the next check-in would take its place. */
  async has(trip: UserTrip): Promise<boolean> {
    await calls.recall(trip.id);
    return stands(await recordNow(trip), calls.of(trip.id));
  },
  since: (tripId: number): number | null => calls.of(tripId),
  begin: ({ tripId, createdAt }: WatchEvent): Promise<void> => calls.note(tripId, -createdAt),
  async heard({ tripId, createdAt, heardAt = 0 }: WatchEvent): Promise<void> {
    await calls.recall(tripId);
    if (calls.of(tripId) !== -createdAt) return;
    // Later than all that was heard before, also where the phone's clock is behind.
    await calls.note(tripId, Math.max(clock.now(), heardAt + 1));
  },
  /** Nobody will ever hear of it, but of an earlier one. */
  async withdraw({ tripId, createdAt, calledBefore = null }: WatchEvent): Promise<void> {
    await calls.recall(tripId);
    if (calls.of(tripId) === -createdAt) await calls.note(tripId, calledBefore);
  },
  /** A check-in takes its place. */
  async end(tripId: number, { isHeard }: { isHeard: boolean }): Promise<void> {
    if (isHeard && newsOf('sos', tripId)?.state === 'sent') forgetNews('sos', tripId);
    await calls.note(tripId, null);
  },
};
