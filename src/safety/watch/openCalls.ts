import { useEffect } from 'react';

import { session } from '@/core/session/session';
import { createStateStore } from '@/core/tools/createStateStore';
import { storedFamily } from '@/core/tools/stored';
import { useStore } from '@/core/tools/useStore';
import type { UserTrip } from '@/records/trip';
import { allDaysOf } from '@/trips/facts/tripDays';

import { newestSign } from './newestSign';
import { recordNow } from './recordNow';
import type { WatchEvent } from './watchEvent';
import { forgetNews, newsOf, type WatchNews } from './watchNews';

/** Trips whose watchers see a call for help, after the panel that told of it was closed. */
const stored = storedFamily<true>({
  key: 'open_sos:',
  read: (value) => (value === true ? value : null),
});
/** The same, as far as it was read. */
const standing = createStateStore<Partial<Record<number, boolean>>>({}, { name: 'openCalls' });
session.onLeaving('trips', { forget: () => standing.replaceState({}) });

async function recall(tripId: number): Promise<void> {
  const stands = await stored.get(`${tripId}`).catch(() => null);
  if (standing.state[tripId] === undefined) standing.setState({ [tripId]: !!stands });
}

/** It arrives also when the phone can't remember it. */
async function note(tripId: number, stands: boolean): Promise<void> {
  standing.setState({ [tripId]: stands });
  await (stands ? stored.set(`${tripId}`, true) : stored.remove(`${tripId}`)).catch((error) =>
    console.warn('[WatchOverMeSos] Could not note the call:', error),
  );
}

function isCovered(tripId: number, { createdAt }: Pick<WatchNews, 'createdAt'>): boolean {
  const last = newsOf('check_in', tripId);
  return !!last && last.state !== 'refused' && last.createdAt > createdAt;
}

/** As the watchers see it: another phone of the traveller may have called. */
function standsIn(trip: UserTrip): boolean {
  const sign = newestSign(allDaysOf(trip));
  return !!sign?.isSos && !isCovered(trip.id, { createdAt: sign.at });
}

/** Whether a call for help stands, as far as the phone knows. */
export function useIsCallOpen(trip: UserTrip): boolean {
  const isNoted = useStore(standing, (all) => all[trip.id]);
  useEffect(() => void recall(trip.id), [trip.id]);
  return isNoted || standsIn(trip);
}

/** A call for help stands until its traveller says that all is well. */
export const openCalls = {
  /** Whether the next check-in would take its place. */
  async has(trip: UserTrip): Promise<boolean> {
    const call = newsOf('sos', trip.id);
    if (call && call.state !== 'refused' && !isCovered(trip.id, call)) return true;
    await recall(trip.id);
    return standing.state[trip.id] || standsIn(await recordNow(trip));
  },
  async arrived(event: WatchEvent): Promise<void> {
    if (!isCovered(event.tripId, event)) await note(event.tripId, true);
  },
  /** A check-in takes its place. */
  async end(tripId: number, { isHeard }: { isHeard: boolean }): Promise<void> {
    if (isHeard && newsOf('sos', tripId)?.state === 'sent') forgetNews('sos', tripId);
    await note(tripId, false);
  },
};
