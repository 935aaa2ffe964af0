import { useEffect } from 'react';

import { createStateStore } from '@/core/tools/createStateStore';
import { storedFamily } from '@/core/tools/stored';
import { useStore } from '@/core/tools/useStore';
import type { UserTrip } from '@/records/trip';

const kept = storedFamily<number>({
  key: 'last_watchers:',
  read: (value) => (typeof value === 'number' ? value : null),
});
const heard = createStateStore<Partial<Record<number, number | null>>>(
  {},
  { name: 'lastWatchers' },
);

/** How many people were told last. Null once the link has gone out since: somebody may watch by now. */
export function noteWatchers(tripId: number, count: number | null): void {
  heard.setState({ [tripId]: count });
  const change = count === null ? kept.remove(`${tripId}`) : kept.set(`${tripId}`, count);
  change.catch((error) => console.warn('[WatchOverMe] Could not note who watches:', error));
}

async function recall(tripId: number): Promise<void> {
  const count = await kept.get(`${tripId}`).catch(() => null);
  if (count !== null && heard.getState()[tripId] === undefined) heard.setState({ [tripId]: count });
}

/** Whether the phone knows, also without a network, that nobody hears of a trip. */
export function useIsUnwatched(trip: UserTrip, url: string | null | undefined): boolean {
  const count = useStore(heard)[trip.id];
  useEffect(() => void recall(trip.id), [trip.id]);
  // Without a link, only the guide of a group can follow.
  return count == null ? !url && !trip.agency_departure?.share_checkins : count === 0;
}
