import type { TripKind } from '@/records/trip';
import { localToday } from '@/trips/facts/tripDates';

/** Alarms ring by the copy of one's own trip, until it is over. */
export const mayRing = (type: TripKind | null, lastDay: string | null | undefined): boolean =>
  type === 'user_trip' && (!lastDay || lastDay >= localToday());
