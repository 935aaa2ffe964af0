import { useTexts } from '@/core/texts/useTexts';
import type { TripListItem } from '@/records/trip';

import { listTexts } from './listTexts';
import { calculateDuration, localToday } from '@/trips/facts/tripDates';
import { pickNextUpTripId, tripTimeStatus } from '@/trips/facts/tripTimeStatus';
import { tripDayNow } from '@/trips/timing/tripDayNow';

/** The trip that matters most now, and what its card says about that. */
export function useNextUp(trips: readonly TripListItem[], now: Date) {
  const t = useTexts(listTexts);
  const today = localToday(now);
  const next = trips.find(({ id }) => id === pickNextUpTripId(trips, today));
  const status = next && tripTimeStatus(next, today);
  // The phone's calendar may be behind or ahead of the trip's.
  const underWay =
    status?.kind === 'active'
      ? next
      : trips.find((one) => !one.is_watched && tripDayNow(one, now) !== null);
  if (underWay) {
    const { id, from_date, to_date } = underWay;
    const [day, total] = [tripDayNow(underWay, now), calculateDuration(from_date, to_date)];
    return { id, label: t('my_trips.on_trip_now', { day, total }) };
  }
  if (!next || status?.kind !== 'upcoming') return null;
  const { daysUntil: count } = status;
  const label =
    count === 1 ? t('my_trips.next_up_tomorrow') : t('my_trips.next_up_in_days', { count });
  return { id: next.id, label };
}
