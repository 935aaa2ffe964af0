import type { UserTrip } from '@/records/trip';
import { allDaysOf } from '@/trips/facts/tripDays';

import { recordNow } from './recordNow';
import { tripNotes } from './tripNotes';

const counts = tripNotes('last_watchers:', (count) => (typeof count === 'number' ? count : null));

/** How many people were told last. Null once the link has gone out since: somebody may watch by now. */
export const noteWatchers = (tripId: number, count: number | null): void =>
  void counts.note(tripId, count);

/** How likely somebody hears of a trip, by what the phone knows: 0 for nobody, 3 for sure. */
function likelihood(trip: UserTrip, count = counts.of(trip.id)): number {
  if (count !== null) return count ? 3 : 0;
  // Without a link, only the guide of a group can follow.
  if (trip.watch_over_me_url || trip.agency_departure?.share_checkins) return 2;
  // A list of trips says nothing of their links.
  return allDaysOf(trip).length ? 0 : 1;
}

/** Whether the phone knows that nobody hears of a trip. */
export const useIsUnwatched = (trip: UserTrip): boolean =>
  likelihood(trip, counts.useOf(trip.id)) === 0;

/** Of several trips at once, the one of which somebody hears the likeliest. Of equals, the first. */
export async function mostWatched(trips: readonly UserTrip[]): Promise<UserTrip | undefined> {
  if (trips.length < 2) return trips[0];
  const known = await Promise.all(trips.map(recordNow));
  await Promise.all(known.map(({ id }) => counts.recall(id)));
  return known.sort((one, other) => likelihood(other) - likelihood(one))[0];
}
