import { apiFetchJSON } from '@/core/client/apiFetch';
import { apiPath } from '@/core/client/path';
import { repeatable } from '@/core/client/repeatable';
import { sameUser } from '@/core/session/sameUser';
import type { DayItinerary, TravelMode, Trip } from '@/records/trip';
import { tripCache } from '@/trips/copies/tripCache';
import { recentTrips } from '@/trips/open/recentTrips';

type Answer = Pick<
  DayItinerary,
  'transportation_mode' | 'transportation_mode_icon' | 'transportation_mode_locked'
>;

/**
 * Sets how one gets around on a day of one's own trip, or with "auto" has the backend find out
 * again. Every page that shows the day hears of it.
 */
export async function setDayTransport(
  { id, user_id: userId }: Trip,
  day: DayItinerary,
  mode: TravelMode | 'auto',
): Promise<void> {
  const isHere = sameUser();
  const { transportation_mode, transportation_mode_icon, transportation_mode_locked } =
    await apiFetchJSON<Answer>(
      apiPath`/user_day_itineraries/${day.id}/update_transportation_mode`,
      repeatable('PATCH', { transportation_mode: mode }),
    );
  if (!isHere()) return;
  const fields = {
    transportation_mode,
    transportation_mode_icon,
    transportation_mode_locked: !!transportation_mode_locked,
  };
  const trip = { id, type: 'user_trip', userId } as const;
  recentTrips.change(trip, { day: { id: day.id, ...fields } });
  if (day.day_index != null)
    await tripCache.patchDay(trip, day.day_index, fields).catch(() => null);
}
