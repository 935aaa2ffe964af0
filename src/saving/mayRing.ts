import type { Trip, TripKind } from '@/records/trip';
import { isTripOver } from '@/trips/timing/tripDayNow';

/** Alarms ring by the copy of one's own trip, until it is over. */
export const mayRing = (type: TripKind | null, trip: Trip): boolean =>
  type === 'user_trip' && !isTripOver(trip);
