import { session } from '@/core/session/session';
import { tripCache } from '@/trips/copies/tripCache';
import { mergeServerDay } from '@/trips/edits/settleWrite';
import { allDaysOf } from '@/trips/facts/tripDays';
import { fetchCurrentTrip } from '@/trips/open/fetchCurrentTrip';
import { savedTrip } from '@/trips/open/savedTrip';

/**
 * Takes what was changed of a trip into its saved copy at once: the network may be gone a moment
 * later. The copy stays behind its trip until pictures and maps have followed.
 */
export async function keepChange(tripId: number): Promise<void> {
  const userId = session.store.getState().user?.id;
  const trip = { id: tripId, type: 'user_trip', userId } as const;
  if (!userId || !(await savedTrip(trip, { pictures: false }))) return;
  const now = await fetchCurrentTrip(trip);
  if (now.state !== 'planned') return;
  const { name, from_date, to_date, no_of_adults, no_of_kids, children_ages, focus_tags } = now;
  const party = { no_of_adults, no_of_kids, children_ages };
  const facts = { name, from_date, to_date, focus_tags, ...party };
  await tripCache.patchTrip(trip, facts);
  await tripCache.updateDays(trip, (saved) =>
    allDaysOf(now).flatMap((day) => {
      const before = saved.find(({ id }) => id === day.id);
      // An order that was chosen on the phone is still to be sent.
      return day.destinations && before && !before.pendingSync ? mergeServerDay(before, day) : [];
    }),
  );
}
