import { storedFamily } from '@/core/tools/stored';
import type { UserTrip } from '@/records/trip';
import { allDaysOf } from '@/trips/facts/tripDays';

import { newestSign } from './newestSign';
import { recordNow } from './recordNow';
import type { WatchEvent } from './watchEvent';
import { forgetNews, newsOf, type WatchNews } from './watchNews';

/** Trips whose watchers see a call for help, after the panel that told of it was closed. */
const standing = storedFamily<true>({
  key: 'open_sos:',
  read: (value) => (value === true ? value : null),
});

/** It arrives also when the phone can't remember it. */
const tolerate = (change: Promise<void>): Promise<void> =>
  change.catch((error) => console.warn('[WatchOverMeSos] Could not note the call:', error));

function isCovered(tripId: number, { createdAt }: Pick<WatchNews, 'createdAt'>): boolean {
  const last = newsOf('check_in', tripId);
  return !!last && last.state !== 'refused' && last.createdAt > createdAt;
}

/** As the watchers see it: another phone of the traveller may have called. */
async function standsElsewhere(trip: UserTrip): Promise<boolean> {
  const sign = newestSign(allDaysOf(await recordNow(trip)));
  return !!sign?.isSos && !isCovered(trip.id, { createdAt: sign.at });
}

/** A call for help stands until its traveller says that all is well. */
export const openCalls = {
  /** Whether the next check-in would take its place. */
  async has(trip: UserTrip): Promise<boolean> {
    const call = newsOf('sos', trip.id);
    if (call && call.state !== 'refused' && !isCovered(trip.id, call)) return true;
    const stands = await standing.get(`${trip.id}`).catch(() => null);
    return stands ?? standsElsewhere(trip);
  },
  async arrived(event: WatchEvent): Promise<void> {
    if (!isCovered(event.tripId, event)) await tolerate(standing.set(`${event.tripId}`, true));
  },
  /** A check-in takes its place. */
  async end(tripId: number, { isHeard }: { isHeard: boolean }): Promise<void> {
    if (isHeard && newsOf('sos', tripId)?.state === 'sent') forgetNews('sos', tripId);
    await tolerate(standing.remove(`${tripId}`));
  },
};
