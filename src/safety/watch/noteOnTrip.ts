import type { UserTrip } from '@/records/trip';
import { allDaysOf, dayNumberOf } from '@/trips/facts/tripDays';
import { recentTrips } from '@/trips/open/recentTrips';
import { clock } from '@/platform/clock/clock';

import type { WatchLink } from './watchApi';
import type { Fix, Traveller } from './watchEvent';

const addressOf = ({ id, user_id: userId }: UserTrip) =>
  ({ id, type: 'user_trip', userId }) as const;

/** The pages of the trip know of it before they ask again. */
export const noteLink = (trip: UserTrip, fields: WatchLink): void =>
  recentTrips.change(addressOf(trip), { fields });

export function noteCheckIn(trip: UserTrip, { dayIndex }: Traveller, fix: Fix): void {
  const days = allDaysOf(trip);
  const today = days.find((day) => dayNumberOf(day, days) === dayIndex);
  if (!today) return;
  const day = {
    id: today.id,
    recent_visited_location: { latitude: fix.latitude, longitude: fix.longitude },
    recent_visited_location_updated_at: new Date(clock.now()).toISOString(),
    recent_visited_location_sos: false,
  };
  recentTrips.change(addressOf(trip), { day });
}
