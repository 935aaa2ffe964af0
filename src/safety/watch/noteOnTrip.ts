/*
 * Carries a new link or a check-in into what the phone already shows of a trip. Both exported
 * functions build a change and pass it to note, which applies it to the recent trips and then to
 * the open sheet. The trip given by the caller is not itself altered.
 */
import type { UserTrip } from '@/records/trip';
import { allDaysOf, dayNumberOf } from '@/trips/facts/tripDays';
import { recentTrips, type TripChange, withChange } from '@/trips/open/recentTrips';
import { clock } from '@/platform/clock/clock';

import { watchSheet } from './openWatchOverMe';
import type { WatchLink } from './watchApi';
import type { Fix, Traveller } from './watchEvent';

const addressOf = ({ id, user_id: userId }: UserTrip) =>
  ({ id, type: 'user_trip', userId }) as const;

/** The pages of the trip and the open sheet know of it before they ask again. */
function note(trip: UserTrip, change: TripChange): void {
  recentTrips.change(addressOf(trip), change);
  const sheet = watchSheet.getState();
  // A sheet that is closed or shows another trip stays as it is.
  if (sheet?.trip.id !== trip.id) return;
  const changed = withChange({ trip: sheet.trip, day: null }, change).trip as UserTrip;
  watchSheet.replaceState({ ...sheet, trip: changed });
}

export const noteLink = (trip: UserTrip, fields: WatchLink): void => note(trip, { fields });

export function noteCheckIn(trip: UserTrip, { dayIndex }: Traveller, fix: Fix): void {
  const days = allDaysOf(trip);
  const today = days.find((day) => dayNumberOf(day, days) === dayIndex);
  // A day index that fits no day of the trip changes nothing.
  if (!today) return;
  // The false for sos makes newestSign read this as a sign that all is well.
  const day = {
    id: today.id,
    recent_visited_location: { latitude: fix.latitude, longitude: fix.longitude },
    recent_visited_location_updated_at: new Date(clock.now()).toISOString(),
    recent_visited_location_sos: false,
  };
  note(trip, { day });
}
