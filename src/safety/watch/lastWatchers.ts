import { useEffect } from 'react';

import { createStateStore } from '@/core/tools/createStateStore';
import { storedFamily } from '@/core/tools/stored';
import { useStore } from '@/core/tools/useStore';
import type { UserTrip } from '@/records/trip';
import { allDaysOf } from '@/trips/facts/tripDays';

import { recordNow } from './recordNow';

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

/** How likely somebody hears of a trip, by what the phone knows: 0 for nobody, 3 for sure. */
function likelihood(trip: UserTrip): number {
  const count = heard.getState()[trip.id];
  if (count != null) return count ? 3 : 0;
  // Without a link, only the guide of a group can follow.
  if (trip.watch_over_me_url || trip.agency_departure?.share_checkins) return 2;
  // A list of trips says nothing of their links.
  return allDaysOf(trip).length ? 0 : 1;
}

/** Whether the phone knows that nobody hears of a trip. */
export function useIsUnwatched(trip: UserTrip): boolean {
  useStore(heard);
  useEffect(() => void recall(trip.id), [trip.id]);
  return likelihood(trip) === 0;
}

/** Of several trips at once, the one of which somebody hears the likeliest. Of equals, the first. */
export async function mostWatched(trips: readonly UserTrip[]): Promise<UserTrip | undefined> {
  if (trips.length < 2) return trips[0];
  const known = await Promise.all(trips.map(recordNow));
  await Promise.all(known.map(({ id }) => recall(id)));
  return known.sort((one, other) => likelihood(other) - likelihood(one))[0];
}
