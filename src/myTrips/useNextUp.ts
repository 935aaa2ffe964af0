import { useTexts } from '@/core/texts/useTexts';
import type { TripListItem } from '@/records/trip';

import { listTexts } from './listTexts';
import { pickNextUpTripId, tripTimeStatus } from '@/trips/facts/tripTimeStatus';

/** The trip that matters most today, and what its card says about that. */
export function useNextUp(trips: readonly TripListItem[], today: string) {
  const t = useTexts(listTexts);
  const id = pickNextUpTripId(trips, today);
  const trip = trips.find((one) => one.id === id);
  const status = trip && tripTimeStatus(trip, today);
  if (!status) return null;
  if (status.kind === 'active') {
    const { day, total } = status;
    return { id, label: t('my_trips.on_trip_now', { day, total }) };
  }
  const { daysUntil: count } = status;
  const label =
    count === 1 ? t('my_trips.next_up_tomorrow') : t('my_trips.next_up_in_days', { count });
  return { id, label };
}
